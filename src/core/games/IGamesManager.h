#pragma once
#include "engine/Layers.h"

namespace core {

// The manager of the open games, as the rooms below the games see it.
class IGamesManager {
 public:
  virtual ~IGamesManager() = default;
  virtual bool IsGameBusy() const = 0;  // a play is under way in the open game
  // He hasn't seen to its end what a play brings, with its free spins and their total.
  virtual bool IsRoundUntold() const = 0;
  virtual void EndAutoPlay() = 0;  // the game places no more bets by itself
  virtual void RemoveAllGamesFromStack() = 0;
};

}  // namespace core
