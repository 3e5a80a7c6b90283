#include "slots/kit/round/JoinedReels.h"

#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<JoinedReels> known;
}

// Usually the reels are joined when the first free spin starts. If the player comes back into free spins, no reel has
// spun yet, and they are joined at once.
void JoinedReels::OnFreeSpins(bool begins) {
  if (begins && !hasTurned) Join(0);
}

void JoinedReels::OnSpin() {
  hasTurned = true;
  Join(fadeTime);
}

void JoinedReels::Join(float seconds) {
  LineOutputPtr last = View()->Output();
  Show(last && View()->IsFreeSpins() ? ReelsOf(*last) : std::vector<int>(), seconds);
}

void JoinedReels::Show(std::vector<int> together, float seconds) {
  before = std::exchange(joined, std::move(together));
  dynamic_cast<ReelsSpinner&>(*View()->ReelsSpinner()).Join(joined, seconds);
}

void JoinedReels::OnSpinCancelled() { Show(before, fadeTime); }

void JoinedReels::Stop() {
  SpinFeature::Stop();
  hasTurned = false;
  Show({}, 0);
}

}  // namespace slots
