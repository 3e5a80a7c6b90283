/*
 * Puts custom delays over those of the base spinner, reel by reel; reels past the end of a custom
 * list keep the base's.
 */
#include "slots/spare/CustomStopDelaysReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<CustomStopDelaysReelsSpinner> known;
}

// Start clears the flag, so SetUseCustomSpin has to be called after it.
void CustomStopDelaysReelsSpinner::OnStart() { needToUseCustomSpin = false; }

float CustomStopDelaysReelsSpinner::StartTime(int reel) const {
  bool own = needToUseCustomSpin && reel < static_cast<int>(customSpinDelays.size());
  return own ? customSpinDelays[reel] : ReelsSpinner::StartTime(reel);
}

void CustomStopDelaysReelsSpinner::SpinReelsWithCustomDelay() {
  // Spinning comes first, so that the custom delays overwrite what it leaves in stopTimeDelays.
  SpinReels();
  std::copy_n(customStopDelays.begin(), std::min(customStopDelays.size(), stopTimeDelays.size()),
              stopTimeDelays.begin());
}

void CustomStopDelaysReelsSpinner::ForcedStopReelsWithCustomDelay(bool needForceStoppingCheck) {
  ReelState before = State();
  if (before == ReelState::Stop || (before == ReelState::ForceStopping && needForceStoppingCheck)) return;
  StoppingReels();
  // Looks at the states after StoppingReels; a reel that is neither stopped nor stopping keeps its
  // delay.
  for (size_t i = 0; i < std::min(customStopDelays.size(), reels.size()); ++i)
    if (ReelState state = reels[i]->State(); state == ReelState::Stop || state == ReelState::Stopping)
      stopTimeDelays[i] = customStopDelays[i];
}

}  // namespace slots
