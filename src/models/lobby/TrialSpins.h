#pragma once
#include "models/lobby/LobbyGameInfo.h"

namespace models {

// In a game that isn't the player's yet: a trial spin is left, or what the last one has won waits to be played.
inline bool HasTrial(const LobbyGameInfo& game) {
  return game.TrialBetsDelta && !game.EnableStatuses.empty() && (*game.TrialBetsDelta > 0 || game.Started);
}

}  // namespace models
