#pragma once
#include <functional>

#include "engine/scene/Routine.h"
#include "engine/scene/World.h"

namespace engine {

// Waits so long in game time, or until `isSkipping` returns true.
inline Waiting SecondsUnless(std::function<bool()> isSkipping, double seconds) {
  return Until(
      [isSkipping = std::move(isSkipping), end = Time().game + seconds] { return isSkipping() || Time().game >= end; });
}

}  // namespace engine
