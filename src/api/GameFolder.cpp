#include "api/GameFolder.h"

#include "api/GameModule.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"

namespace api {

std::string GameFolder(GameName game) {
  for (const GameModule& one : GameModule::Registered()) {
    if (one.game != game) continue;
    std::string played = one.urlPrefix;
    std::erase(played, '/');
    for (const std::string& folder : {one.serverId, Lower(one.root), played})
      if (FindAssetFile("games/" + folder + "/game.json")) return folder;
    return one.serverId;
  }
  return "";
}

}  // namespace api
