#pragma once
#include <cstdint>
#include <optional>

#include "engine/base/Math.h"

namespace engine {

// What pushes things on the screen when the device is tilted or shaken, in g: x to its right edge, y out of its upper
// one, z towards the player. Without such a sensor it is the window that is shaken.
class Tilt {
 public:
  struct Push {
    float x = 0, y = 0, z = 0;
  };
  static Tilt& Shared();
  Push Now();
  std::optional<Push> held;  // for tests: the device lies like this

 private:
  Push OfWindow();
  void* sensor = nullptr;
  bool isOpen = false;
  Vec2 place, way;
  uint64_t seen = 0;
};

}  // namespace engine
