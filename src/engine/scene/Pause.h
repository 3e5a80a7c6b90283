#pragma once
#include "engine/scene/Routine.h"
#include "engine/scene/World.h"

namespace engine {

// So long in game time, or until somebody is in a hurry.
inline Waiting SecondsUnless(std::function<bool()> isHurried, double seconds) {
  return Until(
      [isHurried = std::move(isHurried), end = Time().game + seconds] { return isHurried() || Time().game >= end; });
}

}  // namespace engine
