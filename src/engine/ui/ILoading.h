#pragma once
#include "engine/Layers.h"

namespace engine {

// What waits for something under way: a button sleeps, a sign turns. Each `true` is followed by one `false`; several
// may be under way at once.
class ILoading {
 public:
  virtual ~ILoading() = default;
  virtual void SetLoading(bool on) = 0;
};

}  // namespace engine
