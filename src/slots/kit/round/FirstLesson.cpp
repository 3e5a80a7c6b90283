#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Saying.h"

namespace slots {
namespace {

// What a game is about, said while its reels turn the first times. It stands beside the Saying that tells it.
class FirstLesson : public SpinFeature {
 public:
  void OnSpin() override {
    if (!View()->IsInSeries()) CoTell();
  }

 private:
  Routine CoTell() {
    co_await NextFrame();  // what was said of the last spin goes first
    Get<Saying>()->Teach();
  }
};
const Component::Known<FirstLesson> known;

}  // namespace
}  // namespace slots
