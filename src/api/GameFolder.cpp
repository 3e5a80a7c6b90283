#include "api/GameFolder.h"

#include "api/GameModule.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"

namespace api {

std::string GameFolder(GameName game) {
  for (const GameModule& one : GameModule::Registered())
    if (one.game == game)
      return one.root.empty() || FindAssetFile("games/" + one.serverId + "/game.json") ? one.serverId : Lower(one.root);
  return "";
}

}  // namespace api
