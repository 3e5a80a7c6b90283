#pragma once
#include <functional>

#include "engine/Layers.h"

namespace shell {

// For places of ./look: opens the main scene and calls `show` once everything in it has started.
bool InMainScene(std::function<void()> show);

}  // namespace shell
