#include "engine/motion/TweenAnimation.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

// A creature or thing beside the reels that takes part. Its motions are sets of a TweenAnimation; what it lacks it
// doesn't do:
//   "spin" the reels turn, "land" a result is known, "pay" the win that shows has grown,
//   "cheer" lines are shown or free spins begin
class CharacterMotion : public Component {
 public:
  void OnCreate() override {
    view->AllReelsAreStarted.Subscribe(this, &CharacterMotion::OnSpin);
    view->FinalSymbolsSet.Subscribe(this, &CharacterMotion::OnLand);
    view->AllReelsStand.Subscribe(this, [this] {
      if (isSpinning) OnLand();  // the casino has refused the spin: there is no result
    });
    view->Celebrates.Subscribe(this, &CharacterMotion::OnCelebrates);
    view->SlotViewInit.Subscribe(this, &CharacterMotion::OnOpen);
  }

 private:
  void OnOpen() {
    if (motion->Has("land")) motion->Play("land").Complete();  // the game may have been left in the middle of a spin
    shown = view->DataStorage()->Win();
    view->DataStorage()->WinChanged.Subscribe(this, &CharacterMotion::OnWinChanged);
  }
  void OnSpin() {
    isSpinning = true;
    Act("spin");
  }
  void OnLand() {
    isSpinning = false;
    Act("land");
  }
  void OnCelebrates(bool on) {
    if (on) Act("cheer");
  }
  void OnWinChanged(Decimal win) {
    if (win > std::exchange(shown, win)) Act("pay");
  }
  void Act(const char* what) {
    if (motion->Has(what)) motion->Play(what);
  }

  Ref<SlotView> view = field("view");
  Ref<TweenAnimation> motion = field("motion");
  Decimal shown = 0;
  bool isSpinning = false;
};
const Component::Known<CharacterMotion> known;

}  // namespace
}  // namespace slots
