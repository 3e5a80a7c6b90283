#pragma once
#include "engine/scene/Routine.h"
#include "engine/scene/World.h"

namespace engine {

// Waits so long in game time, or until `isHurried` returns true.
inline Waiting SecondsUnless(std::function<bool()> isHurried, double seconds) {
  return Until(
      [isHurried = std::move(isHurried), end = Time().game + seconds] { return isHurried() || Time().game >= end; });
}

}  // namespace engine
