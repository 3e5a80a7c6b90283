#pragma once
#include "core/Names.h"

namespace api {

// How a game becomes known to the client. Its folder holds one of these, and nobody keeps a list:
//
//   const GameModule::Known brellow({.game = GameName::Brellow, .serverId = "brellow"});
//
// What is left out follows from the game's name and server id. A game that needs no code says it in its game.json:
// {"id": "brellow", "gameName": "Brellow"}, and "urlPrefix", "lobbyPath", "lobbyRequest" or "root" where they differ. One
// that no enumeration names yet brings its "number", which is then also that of its page and of its request.
struct GameModule {
  GameName game = noGame;
  std::string serverId;   // also names its page and, in capitals, opens it from a push or a link
  std::string urlPrefix;  // where it is played: "/brellow/"
  std::string lobbyPath;  // of its lobby data: "/lobby/brellow"
  RequestKey lobbyRequest = noRequest;
  PageId page{};
  bool isNumbered = false;  // by its own data, so no list of ours names it
  std::string root;  // of the template it is built from: "Mirravel" for a game that only looks different
  std::string folder;  // of its data, below "games": usually called like the game at the casino

  struct Known {
    Known(GameModule module);
  };
  static void RegisterAll();                           // once for each module, however often it is called
  static const std::vector<GameModule>& Registered();  // for the tables of upper rooms: panels, rules, pushes
};

std::string GameFolder(GameName game);  // where its data lie: "games/" and this

}  // namespace api
