#pragma once
#include "api/requests/Make.h"
#include "core/Game.h"
#include "core/names/RequestKey.h"

namespace api {

// Playing: a game says where it is played (core/Game.h), and its answers go by the callback alone.
struct GameRequests : Builders {
  // `input` is whatever the game asks for, or null. Without a jackpot its id is -1.
  static Request PlayGame(Decimal bet, const Json& input, const std::string& url, int jackpotId = -1);
  static Request PlayGame(Decimal bet, long long battleId, const Json& input, const std::string& url,
                          int jackpotId = -1);
  static Request RecoverGame(const std::string& url) { return MakeUrl(GET, url); }
  static Request FinishGame(const std::string& url) { return MakeUrl(POST, url); }
  // The same in the quick text form, which knows neither input nor jackpot.
  static Request PlayGameTextMode(Decimal bet, const std::string& url);
  static Request RecoverGameTextMode(const std::string& url) { return MakeUrl(GET, url); }
  static Request FinishGameTextMode(const std::string& url) { return MakeUrl(POST, url); }
  static Request ConfirmBonusBalance() { return Once(Make(POST, Key::ConfirmBonusBalance)); }
  static Request ConfirmBonusBalance(const std::string& url) { return Once(MakeUrl(POST, url)); }
  // What the lobby knows of a game.
  static Request GetLobby(const Game& game) { return MakeUrl(GET, game.LobbyUrl()); }
  static Request DoGameRequest(RequestKey key) { return Make(GET, key); }
};

}  // namespace api
