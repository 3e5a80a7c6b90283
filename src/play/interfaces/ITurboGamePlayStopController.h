#pragma once
#include <functional>

#include "engine/Layers.h"

namespace play {

// The play button of the turbo mode, which may have something to show before a spin.
class ITurboGamePlayStopController {
 public:
  virtual ~ITurboGamePlayStopController() = default;
  virtual void PlayTurboGame(std::function<void()> play) = 0;
};

}  // namespace play
