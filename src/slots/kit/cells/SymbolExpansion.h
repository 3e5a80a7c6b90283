#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// The special symbol of free spins: it expands over each reel on which it has landed, and then pays on all of these.
class SymbolExpansion : public SpinFeature {
 public:
  SymbolExpansion() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  Decimal WinAmount(const LineOutput& result) const override { return result.SpecialSymbolWin(); }
  // An answer may name the symbol without its sum: then that is `WinTracker::theRest`.
  bool IsDue(const LineOutput& result) const override { return WinAmount(result) != 0; }
  Routine CoPlay(LineOutputPtr result) override;
  void OnFreeSpins(bool runs) override;
  void OnSpin() override { Mark(-1, false); }
  void OnResult(const LineOutput& result) override;
  void OnReelStop(int reel) override { Mark(reel, true); }

 protected:
  // The id of the special symbol, or 0 if there is none now.
  virtual int Covering(const LineOutput& result) const { return result.SpecialSymbol(); }
  // The text on this cell once the symbol covers it. No value: the cell keeps its text.
  virtual std::optional<std::string> TextAt(const LineOutput& result, int cell) const { return ""; }
  virtual Routine CoPay(LineOutputPtr result, std::vector<int> reels);  // shows what the symbol pays on these reels
  Ref<LineSlotView> view;

 private:
  void ShowSymbol(int id);       // shows the special symbol beside the reels; 0 hides it
  void Mark(int reel, bool on);  // outlines the special symbol on this reel; -1: on all reels

  Asset<SlotGameConfig> config = field("config");
  Ref<Image> badge = field("badge");
  int symbol = 0;  // the special symbol of the running free spins, or 0
  float startDelay = field("startDelay", 0.6f);
  float cellDelay = field("cellDelay", 0.1f), reelDelay = field("reelDelay", 0.25f);
};

}  // namespace slots
