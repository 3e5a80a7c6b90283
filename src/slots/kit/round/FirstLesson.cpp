#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Saying.h"

namespace slots {
namespace {

// What a game is about, said while its reels turn the first times. It stands beside the Saying that tells it.
class FirstLesson : public SpinFeature {
 public:
  void OnSpin() override {
    if (!std::exchange(isTurning, true) && !View()->IsInSeries()) Get<Saying>()->Teach();
  }
  void OnRest() override { isTurning = false; }
  void ComeToRest() override { isTurning = false; }
  void Stop() override { isTurning = false; }

 private:
  bool isTurning = false;  // reels that turn again belong to the same round
};
const Component::Known<FirstLesson> known;

}  // namespace
}  // namespace slots
