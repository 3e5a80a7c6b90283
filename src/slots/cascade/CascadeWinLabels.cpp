#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/cascade/CascadeSlotView.h"
#include "slots/cascade/ICascadeModule.h"

namespace slots {
namespace {

// What each combination of a step has won rises from the middle of it.
class CascadeWinLabels : public Component, public ICascadeModule {
 public:
  Routine CoShowWins(CascadeStep step) override {
    for (const CascadeWinCombination& one : step.WinCombinations) {
      if (one.WinAmount <= 0 || one.Positions.empty()) continue;
      auto [reel, row] = View().ReelAndRow(Middle(one.Positions));
      if (!reel || !reel->GetTwinSymbol(row)) continue;
      Object* made = label.Build(Host());
      made->SetWorldPosition(reel->GetTwinSymbol(row)->Host()->WorldCenter());
      if (row == 0) made->SetLocalPosition(made->LocalPosition() - Vec2{0, rise});  // it would leave the board
      made->GetBelow<Text>()->SetText(NumberFormatHelper::Instance().GetCurrencyOptionalF2(one.WinAmount));
      rising.emplace_back(made);
      co_await Seconds(stagger);
    }
    while (!rising.empty() && rising.back() && rising.back()->Get<TweenAnimation>()->IsPlaying("rise"))
      co_await NextFrame();
    Finish(nullptr);
  }
  void Finish(CascadeOutputPtr) override {
    StopRoutines();  // or the rest of them would still rise
    for (const auto& one : rising)
      if (one) one->Destroy();
    rising.clear();
  }

 private:
  CascadeSlotView& View() const { return *GetInParents<CascadeSlotView>(); }
  bool HasText(int cell) const {  // a multiplier: nobody could read either
    auto [reel, row] = View().ReelAndRow(cell);
    SymbolContainer* symbol = reel ? reel->GetSymbolOnReel(row) : nullptr;
    return symbol && symbol->Symbol() && !symbol->SymbolIconWithMeta()->SlotMeta.empty();
  }
  int Middle(const std::vector<int>& cells) const {
    const SlotGameConfig& config = *View().Config();
    return *std::ranges::min_element(cells, {}, [&](int cell) {
      return std::tuple(HasText(cell), std::abs(2 * (cell % config.reelsAmount) - config.reelsAmount + 1),
                        std::abs(2 * (cell / config.reelsAmount) - config.symbolsPerReel + 1));
    });
  }

  Template label = field("label");  // its motion is called "rise"
  float stagger = field("stagger", 0.12f), rise = field("rise", 58.0f);  // from one to the next; how far they go
  std::vector<Ref<Object>> rising;
};
const Component::Known<CascadeWinLabels> known;

}  // namespace
}  // namespace slots
