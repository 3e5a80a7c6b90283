#include "play/panel/BetView.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace slots {
namespace {

// What a game is about, said while its reels turn the first times. It stands beside the Toast that tells it. In a
// battle, where the players' cards leave no room for it, it waits for the next ordinary spin.
class FirstSpinsToast : public SpinFeature {
 public:
  void OnSpin() override {
    LineOutputPtr last = View()->Output();
    const bool isFree = View()->IsFreeSpins() || (last && last->FsLeft > 0);  // the first one may run unannounced
    const play::BetView* panel = View()->Panel();
    const bool isBattle = panel && panel->BetType() == play::BetType::Battle;
    if (!std::exchange(isTurning, true) && !isFree && !isBattle) Need<Toast>()->Teach();
  }
  void OnRest() override { isTurning = false; }
  void OnSpinCancelled() override { isTurning = false; }
  void Stop() override { isTurning = false; }

 private:
  bool isTurning = false;  // reels that turn again belong to the same round
};
const Component::Known<FirstSpinsToast> known;

}  // namespace
}  // namespace slots
