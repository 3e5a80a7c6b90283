#pragma once
#include "engine/base/Math.h"

namespace engine {

// Branches of the screen drawn anew in their place, while all around them stays. For the stage, between Begin and End.
struct Retouch {
  static size_t Shapes();  // drawn so far
  static Area Clip();      // pixels

  struct Patch {
    size_t start, end;  // its shapes when the whole screen was drawn last
    size_t anew;        // where those begin that were drawn now
  };
  static bool Apply(const std::vector<Patch>& patches);  // false: something doesn't fit, and all has to be drawn
};

}  // namespace engine
