#pragma once
#include "engine/Rooms.h"

namespace core {

// What the floors below the games ask of whoever keeps the open ones.
class IGamesManager {
 public:
  virtual ~IGamesManager() = default;
  virtual bool IsGameBusy() const = 0;  // a play is under way in the open game
  virtual void EndAutoPlay() = 0;       // nothing is bet by itself any more
  virtual void RemoveAllGamesFromStack() = 0;
};

}  // namespace core
