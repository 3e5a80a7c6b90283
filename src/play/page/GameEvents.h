#pragma once
#include <optional>

#include "core/EventBusController.h"
#include "core/Names.h"
#include "play/records/FinishGameResponse.h"
#include "play/records/LobbyGameData.h"

// Events on the page of a game. Features subscribe to them, so that the page needn't know any feature:
//   EventBusController::On<GameOpened>().Subscribe(this, &TrialSpinsController::OnGameOpened);
//
// The moments of a round, in their order. A game raises its own (`BetGame`), and so do its requests (`IBetProxy`):
//   PlaySent        the bet is on its way
//   PlayAnswered    what it has won is here: the requests hear of it first, then the game, which shows it
//   BetTaken        the same, for features
//   FinishAnswered  he has seen it, and the casino has booked it: the requests hear of it first, then the game
//   GameFinished    the same, for features
//   RoundShown      the game is at rest, or its next free spin follows; a panel with the result shows before the finish
//   BalanceCame     what the player has now (`BetGameProxy`)
// A round that was left unfinished begins at its end, when the game opens again.
namespace play {

class GamePage;

struct GameOpened {  // raised when game and bet panel are ready; again if another panel replaces it
  GamePage& page;
  Object& root;  // the root of the game
  const LobbyGameData& data;
};

struct BetTaken {  // raised when the casino has accepted a bet
  GamePage& page;
  Decimal bet;  // 0 for free spins
};

struct GameFinished {  // raised when the player has seen the win; after free spins once
  GameName game;
  const FinishGameResponse& response;
};

struct TrialSpinsChanged {
  std::optional<int> left;  // no value if the game has no trial spins
};

struct GameClosed {  // raised when game and panel are separated again
  GamePage& page;
};

}  // namespace play
