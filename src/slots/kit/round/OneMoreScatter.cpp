#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Saying.h"

namespace slots {
namespace {

// Reels turn on and on because one more scatter would bring free spins: the first times the Saying beside it says so.
class OneMoreScatter : public SpinFeature {
 public:
  void OnSpin() override { isTold = false; }
  void OnAwait(int reel) override {
    LineOutputPtr result = View()->Output();
    if (!result || isTold || View()->IsInSeries()) return;
    int landed = 0;
    for (int i = 0; i < reel; ++i) landed += View()->ScattersOn(*result, i);
    if (landed == View()->AwaitedFrom()) isTold = Get<Saying>()->Teach();
  }

 private:
  bool isTold = false;
};
const Component::Known<OneMoreScatter> known;

}  // namespace
}  // namespace slots
