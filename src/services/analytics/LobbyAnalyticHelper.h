#pragma once
#include <functional>
#include <string>
#include <vector>

#include "models/LobbyModel.h"

namespace services {

// Every tile of the lobby as one text for the events about the lobby: "[brellow, 3, 1, 1, 1, 0, 0]" says its type,
// place, whether it is fixed, its size, and whether its game is started, locked, and locked for the player's status.
std::vector<std::string> GetFullLobbyTilesInfo(const LobbyModel& lobby,
                                               const std::function<bool(GameName)>& isLockedForVipStatus = {});

}  // namespace services
