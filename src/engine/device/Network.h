#pragma once
#include "engine/Layers.h"

namespace engine {

// What a phone says of its way to the world before anything is sent. A desktop learns it by sending.
struct Network {
  static inline bool reachable = true;
};

}  // namespace engine
