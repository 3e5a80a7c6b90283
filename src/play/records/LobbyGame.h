#pragma once
#include <string>
#include <vector>

#include "engine/scene/Template.h"

namespace play {

// A game as the lobby's data describe it; its page needs only this much.
struct LobbyGame {
  std::string serverId = field("serverId");
  std::vector<Template> gameElements = field("gameElements");  // extra pieces that the game can ask for
};

}  // namespace play
