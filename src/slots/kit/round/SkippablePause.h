#pragma once
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"

namespace slots {

// A pause that a tap can cut short. Half a second always passes, so that the player can read what is shown.
//
//   SkippablePause reader(seconds);
//   do co_await NextFrame();  // the tap that ended one pause leaves the next one alone
//   while (!reader.IsDone());
class SkippablePause {
 public:
  explicit SkippablePause(float seconds) : end(Time().game + static_cast<double>(seconds)) {}
  bool IsDone() {
    const Touch& touch = Touch::Current();
    hasTapped |= touch.WasPressed() || touch.WasAnyKeyPressed();
    return IsOver() || (hasTapped && Time().real >= readable);
  }
  bool IsOver() const { return Time().game >= end; }  // whether it has ended without a tap
  bool HasTapped() const { return hasTapped; }        // also for a tap in the first half second

 private:
  double end, readable = Time().real + 0.5;
  bool hasTapped = false;
};

}  // namespace slots
