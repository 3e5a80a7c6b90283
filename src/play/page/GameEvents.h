#pragma once
#include <optional>

#include "core/EventBusController.h"
#include "core/Names.h"
#include "play/records/FinishGameResponse.h"
#include "play/records/LobbyGameData.h"

// What happens on the page of a game. Features that stand around games listen, and the page knows none of them:
//   EventBusController::On<GameOpened>().Subscribe(this, &TrialSpinsController::OnGameOpened);
namespace play {

class GamePage;

struct GameOpened {  // bound to its bet panel; again when another panel takes over
  GamePage& page;
  Object& root;  // the game's
  const LobbyGameData& data;
};

struct BetTaken {  // by the casino, whose answer is here
  GamePage& page;
  Decimal bet;  // 0 within free spins
};

struct GameFinished {  // the player has seen what he won; of a series the whole
  GameName game;
  const FinishGameResponse& response;
};

struct TrialSpinsChanged {
  std::optional<int> left;  // no value where they don't count
};

struct GameClosed {  // after its panel was taken away
  GamePage& page;
};

}  // namespace play
