#pragma once
#include <algorithm>
#include <functional>

#include "engine/motion/Tween.h"

namespace api {

// For questions that repeat themselves until they are answered: asks again in `pause` seconds, and says how many to
// wait next time: twice as many, up to `longest`.
inline Tween AskAgain(Owner* owner, float pause, std::function<void(float next)> ask, float longest = 30) {
  return CallLater(
      owner, pause, [pause, longest, ask = std::move(ask)] { ask(std::min(pause * 2, longest)); }, TweenClock::Real);
}

}  // namespace api
