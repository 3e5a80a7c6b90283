#pragma once
#include "engine/ui/Text.h"
#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {

class SlotView;

// What a prize symbol holds, written on it.
class PrizeLabel : public Component {
 public:
  void Show(const std::string& prize, bool isJackpot, bool isBig);
  void Hide() { canvasGroup->SetAlpha(0); }
  void Beat(bool full);

 private:
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Text> amount = field("amount"), jackpot = field("jackpot");
  Ref<TweenAnimation> animation = field("animation");  // "full" and "short"
  std::string usualStyle = field("usualStyle", "prize"), bigStyle = field("bigStyle", "big prize");
};

// A cell of a game with prizes. One that the casino gave none shows a prize by chance: it only passes by.
class PrizeSymbol : public LineSymbol {
 public:
  using LineSymbol::UpdateData;
  void OnCreate() override;
  void UpdateData(const SlotIconWithMeta* data) override;
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;

  bool HasPrize() const { return Symbol() && game->prizes.Has(Symbol()->Id); }

 protected:
  bool HasSheet(const SlotIcon& symbol) const override {
    return LineSymbol::HasSheet(symbol) || symbol.SymbolType == SlotSymbolType::Wild || symbol.SymbolType == SlotSymbolType::Prize;
  }

 private:
  void ShowLabel(const std::string& text, bool isJackpot, bool isBig, bool isTall);

  Asset<PrizeGame> game = field("gameConfig");
  float othersAlpha = field("othersAlpha", 1.0f);  // of symbols that are no prizes
  Ref<PrizeLabel> label;  // made when the first prize comes
  Ref<SlotView> view;
};

}  // namespace slots
