#pragma once
#include <string>
#include <vector>

#include "engine/scene/Template.h"

namespace play {

// The part of a game's lobby data that its page needs.
struct LobbyGame {
  std::string serverId = field("serverId");
  std::vector<Template> gameElements = field("gameElements");  // additional components that the game can use
};

}  // namespace play
