#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Event.h"

namespace engine {
class Object;
}

namespace slots {

class Reel;
class ReelBase;

// `Freeze` is for single reels: one that is held while the others turn.
NAMED_ENUM(ReelState, Spin = 0, Stopping = 1, ForceStopping = 2, Freeze = 3, Stop = 4)

// The reels of a slot, as its view uses them.
class IReelsSpinner {
 public:
  virtual ~IReelsSpinner() = default;

  virtual ReelState State() const = 0;
  virtual int SpinningReels() = 0;                   // reels that have not yet reported their stop
  virtual int LandedReels() const { return 0; }      // reels that have reported their stop in this spin
  virtual std::vector<float>& StopTimeDelays() = 0;  // seconds after stopping began; games lengthen those of some reels
  virtual void SetupReels() = 0;
  virtual void SpinReels() = 0;
  virtual void ForcedStopReels(bool needForceStoppingCheck) = 0;
  virtual void SetReelsStopping() = 0;  // the reels stop one by one, each after its delay
  virtual void SetReelsStopped() = 0;
  virtual void SetReelAbsoluteSpeed(int index) = 0;  // makes the reel spin faster, for anticipation
  virtual void SetFinalSymbols(const std::vector<int>& symbols) = 0;
  virtual void SetSymbolMeta(const std::vector<std::string>& meta) = 0;
  virtual void HideTwins() = 0;
  virtual void Destroy() = 0;
  virtual void UpdateSpinDelays(float startDelay, float stopDelay) = 0;  // a delay below 0 keeps the old value

  // The reels from left to right, whatever their form. `Reels` are the classic ones.
  virtual int ReelsCount() const { return 0; }
  virtual ReelBase* ReelAt(int index) const { return nullptr; }
  // Windows are row by row from the top left: position = reel + row x number of reels. Where each cell has a reel of
  // its own that is the reel with its number.
  struct Place {
    int reel = 0, row = 0;
  };
  Place PlaceOf(int cell) const { return {cell % std::max(1, ReelsCount()), cell / std::max(1, ReelsCount())}; }
  virtual std::vector<Reel*> Reels() const { return {}; }

  Event<> AllReelsAreStarted;
  Event<int> ReelStopped;   // at rest, with its final symbols
  Event<int> ReelStopping;  // its stop movement begins
};

}  // namespace slots
