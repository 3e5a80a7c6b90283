#pragma once
#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// A symbol that covers each reel it stands on, and then pays on all of them.
class SymbolExpansion : public SpinFeature {
 public:
  SymbolExpansion() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  double WinOf(const LineOutput& result) const override { return result.SpecialSymbolWin(); }
  Routine CoPlay(LineOutputPtr result) override;

 protected:
  virtual Routine CoPay(LineOutputPtr result, std::vector<int> reels);  // that it covers
  Ref<LineSlotView> view;

 private:
  void OnSeries(bool isRunning);
  void ShowSymbol(int id);  // which one it is while the series runs; 0: none

  Asset<SlotGameConfig> config = field("config");
  Ref<Image> badge = field("badge");
  float startDelay = field("startDelay", 0.6f);
  float cellDelay = field("cellDelay", 0.1f), reelDelay = field("reelDelay", 0.25f);
};

}  // namespace slots
