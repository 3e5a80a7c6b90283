#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// A symbol that covers each reel it stands on, and then pays on all of them.
class SymbolExpansion : public SpinFeature {
 public:
  SymbolExpansion() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  Decimal WinAmount(const LineOutput& result) const override { return result.SpecialSymbolWin(); }
  Routine CoPlay(LineOutputPtr result) override;
  void OnFreeSpins(bool runs) override;
  void OnSpin() override { Mark(-1, false); }
  void OnResult(const LineOutput& result) override;
  void OnReelStop(int reel) override { Mark(reel, true); }

 protected:
  // The symbol that does so now.
  virtual int Covering(const LineOutput& result) const { return result.SpecialSymbol(); }
  // What stands beside it once it covers this cell; no value: the cell keeps its text.
  virtual std::optional<std::string> TextAt(const LineOutput& result, int cell) const { return ""; }
  virtual Routine CoPay(LineOutputPtr result, std::vector<int> reels);  // the symbol pays on the reels that it covers
  Ref<LineSlotView> view;

 private:
  void ShowSymbol(int id);       // which one it is while the series runs; 0: none
  void Mark(int reel, bool on);  // it shines where it has landed; -1: on all reels

  Asset<SlotGameConfig> config = field("config");
  Ref<Image> badge = field("badge");
  int symbol = 0;  // of the running series, by its last answer; 0: none
  float startDelay = field("startDelay", 0.6f);
  float cellDelay = field("cellDelay", 0.1f), reelDelay = field("reelDelay", 0.25f);
};

}  // namespace slots
