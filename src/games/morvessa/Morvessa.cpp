// Morvessa, a glassblower's workshop. Four glass balls that touch each other start respins, in which they grow together
// (slots/kit/respins/PrizeGroup.h). Wilds are fire, and two above each other one big flame.
#include "engine/motion/TweenAnimation.h"
#include "slots/kit/respins/PrizeGroup.h"

namespace games::morvessa {
using namespace slots;
namespace {

constexpr int fire = 0;

class MorvessaSlotView : public PrizeGroupView {
 public:
  void SkipWinLineAnimation(bool isFast) override {
    PrizeGroupView::SkipWinLineAnimation(isFast);
    PutOut();
  }

 protected:
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  std::string LineSound(const std::vector<int>& symbols) override {
    return burning > 0 ? "Winline_With_Fire_Stacked" : PrizeGroupView::LineSound(symbols);
  }

 private:
  void LightUp();
  void PutOut();
  Ref<Object> flames = field("flames");  // as many as the window can hold
  size_t burning = 0;
};

void MorvessaSlotView::PutOut() {
  for (Object* flame : flames->Children()) flame->SetActive(false);
  burning = 0;
}

// Reel by reel, from the top: what is left of three burns alone.
void MorvessaSlotView::LightUp() {
  std::set<int> fires;
  for (const LineWin& win : Output()->LineWins)
    for (int cell : win.WayPos)
      if (auto [reel, row] = ReelAndRow(cell); reel && reel->GetSymbolInfo(row) && reel->GetSymbolInfo(row)->Id == fire)
        fires.insert(cell);
  int width = config->reelsAmount;
  for (int reel = 0; reel < width; ++reel)
    for (int cell = reel; fires.size() > 1 && cell < width * config->symbolsPerReel; cell += width) {
      if (!fires.contains(cell) || !fires.contains(cell + width)) continue;
      auto place = [this](int at) {
        auto [on, row] = ReelAndRow(at);
        return on->GetSymbolOnReel(row)->Host()->WorldCenter();
      };
      Object* flame = flames->Children()[burning++];
      flame->SetWorldPosition((place(cell) + place(cell + width)) * 0.5f);
      flame->SetActive(true);
      flame->Get<TweenAnimation>()->Play("burn");
      cell += width;
    }
}

Routine MorvessaSlotView::CoShowLines(SlotWinLineAnimationType type) {
  PutOut();
  if (type != SlotWinLineAnimationType::Lazy) LightUp();
  co_await PrizeGroupView::CoShowLines(type);
  PutOut();
}

const Component::Known<MorvessaSlotView> view("MorvessaSlotView");

}  // namespace
}  // namespace games::morvessa
