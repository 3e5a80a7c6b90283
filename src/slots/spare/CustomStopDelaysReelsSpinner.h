// No page uses it yet.
#pragma once
#include <vector>

#include "slots/reels/ClassicReelsSpinner.h"

namespace slots {

// Spins classic reels. Each has its own delays.
class CustomStopDelaysReelsSpinner : public ClassicReelsSpinner {
 public:
  CustomStopDelaysReelsSpinner() { firstReelKeepsItsSpeed = false; }
  void OnStart() override;

  bool UseCustomSpin() const { return needToUseCustomSpin; }
  void SetUseCustomSpin(bool on) { needToUseCustomSpin = on; }
  void SpinReelsWithCustomDelay();
  void ForcedStopReelsWithCustomDelay(bool needForceStoppingCheck);

 protected:
  float StartTime(int reel) const override;

 private:
  std::vector<float> customStopDelays = field("customStopDelays");
  std::vector<float> customSpinDelays = field("customSpinDelays");
  bool needToUseCustomSpin = false;
};

}  // namespace slots
