#pragma once
#include "engine/Rooms.h"

namespace engine {

// What waits for something under way: a button sleeps, a sign turns. Each `true` is followed by one `false`; several
// may be under way at once.
class IWaits {
 public:
  virtual ~IWaits() = default;
  virtual void SetWaiting(bool on) = 0;
};

}  // namespace engine
