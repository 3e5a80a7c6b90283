#pragma once
#include "core/Names.h"

namespace api {

// Where a game is played on the servers. The last two are for wheels and boxes alone.
struct GameUrl {
  std::string playRequestUrl, recoverRequestUrl, finishRequestUrl, confirmBalanceUrl, lobbyDataUrl;
};

// The paths and server ids of the games; each module adds its own.
class GameRequestsSubDomains {
 public:
  // `urlPrefix` with a slash at both ends: "/brellow/".
  static void RegisterGame(GameName game, std::string serverId, const std::string& urlPrefix);

  static const GameUrl* GetGameUrls(GameName game);  // nothing for a game that never registered
  static const GameUrl* GetGameUrlsTextMode(GameName game);
  static std::string GetGameServerId(GameName game);  // "undefined_game_id" without one
};

}  // namespace api
