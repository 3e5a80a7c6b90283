#pragma once
#include <string>

#include "api/requests/Make.h"
#include "core/games/Game.h"

namespace api {

// Playing: a game says where (core/games/Game.h).
struct GameRequests {
  // `input` is whatever the game asks for, or null. Without a jackpot its id is -1.
  static Request PlayGame(Decimal bet, const Json& input, const std::string& url, int jackpotId = -1);
  static Request PlayGame(Decimal bet, long long battleId, const Json& input, const std::string& url,
                          int jackpotId = -1);
  static Request RecoverGame(const std::string& url) { return Make(GET, {"RecoverGame", url}); }
  static Request FinishGame(const std::string& url) { return Make(POST, {"FinishGame", url}); }
  // The same in the quick text form, which knows neither input nor jackpot.
  static Request PlayGameTextMode(Decimal bet, const std::string& url);
  static Request RecoverGameTextMode(const std::string& url) { return Make(GET, {"RecoverTextGame", url}); }
  static Request FinishGameTextMode(const std::string& url) { return Make(POST, {"FinishTextGame", url}); }
  static Request ConfirmBonusBalance() {
    return Once(Make(POST, {"ConfirmBonusBalance", "/api/v2/wheelOfFortune/confirmBonusBalance"}));
  }
  static Request ConfirmBonusBalance(const std::string& url) { return Once(Make(POST, {"ConfirmBonusBalance", url})); }
  // What the lobby knows of a game.
  static Request GetLobby(const Game& game) { return Make(GET, {game.name, game.LobbyUrl()}); }
};

}  // namespace api
