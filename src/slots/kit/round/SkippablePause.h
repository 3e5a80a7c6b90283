#pragma once
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"

namespace slots {

// What shows is worth so many seconds. A tap goes on sooner, but only once it could be read.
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
  bool IsOver() const { return Time().game >= end; }  // in its own time
  bool HasTapped() const { return hasTapped; }        // also while it was too early to go on

 private:
  double end, readable = Time().real + 0.5;
  bool hasTapped = false;
};

}  // namespace slots
