#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {
namespace {

// While a reel is waited for, those that stand grow dark: only what counts shines. It is one of the children of
// "Reels":
//   {"before": "Shadow", "from": "slots/StoppedReelsOverlay", "name": "StoppedReelsOverlay"}
class StoppedReelsOverlay : public ReelOverlay {
 public:
  void OnReelStop(int reel) override {
    IReelsSpinner& spinner = *View()->ReelsSpinner();
    LineOutputPtr result = View()->Output();
    bool waits = result && reel + 1 < spinner.ReelsCount() && reel >= View()->Config()->firstAnticipationReel &&
                 spinner.State() != ReelState::ForceStopping && View()->HasAnticipation(*result, reel + 1);
    if (!waits) return Clear(0.2f);
    auto& reels = dynamic_cast<ReelsSpinner&>(spinner);
    for (int one = 0; one <= reel; ++one) {
      ReelBase* shown = reels.ShownReel(one);
      if (At({one}) || (shown != spinner.ReelAt(one) && one != reels.Lead())) continue;  // a giant is covered once
      Object* covered = shown->Body();
      if (Object* dark = Put({one})) {
        dark->SetScale(1);
        dark->SetSize(covered->Size() * covered->Rect().scale);
      }
    }
  }
};
const Component::Known<StoppedReelsOverlay> known;

}  // namespace
}  // namespace slots
