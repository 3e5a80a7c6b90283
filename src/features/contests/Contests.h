#pragma once
#include "engine/Rooms.h"

// Slot tournaments: the casino counts the bets of a few days, ranks the players and gives prizes by place.
namespace features::vip {}
namespace features::contests {
using namespace lobby;
using namespace features::vip;
}  // namespace features::contests
