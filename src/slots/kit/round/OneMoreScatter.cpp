#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace slots {
namespace {

// When a reel spins longer because one more scatter would bring free spins, the Toast on the same object says so, the
// first few times.
class OneMoreScatter : public SpinFeature {
 public:
  void OnSpin() override { isTold = false; }
  void OnAnticipate(int reel) override {
    LineOutputPtr result = View()->Output();
    if (!result || isTold || View()->IsFreeSpins()) return;
    int landed = 0;
    for (int i = 0; i < reel; ++i) landed += View()->ScattersOn(*result, i);
    if (landed == View()->AnticipationFrom()) isTold = Need<Toast>()->Teach();
  }

 private:
  bool isTold = false;
};
const Component::Known<OneMoreScatter> known;

}  // namespace
}  // namespace slots
