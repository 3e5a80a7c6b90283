#pragma once
#include "engine/base/Enum.h"
#include "engine/base/Event.h"

namespace slots {

class Reel;
class ReelFlex;

NAMED_ENUM(ReelState, Spin = 0, Stopping = 1, ForceStopping = 2, Freeze = 3, Stop = 4)

// What the view knows of the reels. Windows are row by row from the top left: position = reel + row x number of reels.
class IReelsSpinner {
 public:
  virtual ~IReelsSpinner() = default;

  virtual ReelState State() const = 0;
  virtual std::vector<float>& StopTimeDelays() = 0;  // seconds after stopping began; games lengthen those of some reels
  virtual void SetupReels() = 0;
  virtual void SpinReels() = 0;
  virtual void ForcedStopReels(bool needForceStoppingCheck) = 0;
  virtual void SetReelsStopping() = 0;  // one by one, on their delays
  virtual void SetReelsStopped() = 0;
  virtual void SetReelAbsoluteSpeed(int index) = 0;  // to the speed of an anticipation
  virtual void SetFinalSymbols(const std::vector<int>& symbols) = 0;
  virtual void SetSymbolMeta(const std::vector<std::string>& meta) = 0;
  virtual void HideTwins() = 0;
  virtual void Destroy() = 0;
  virtual void UpdateSpinDelays(float startDelay, float stopDelay) = 0;  // below 0: stays as it is

  Event<> AllReelsAreStarted;
  Event<int> ReelStopped;
  Event<int> ReelStopping;
};

}  // namespace slots
