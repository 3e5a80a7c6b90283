#pragma once
#include "engine/Layers.h"

// Slot tournaments: the casino counts the bets of a few days, ranks the players and gives prizes by place.
namespace features::vip {}
namespace features::contests {
using namespace lobby;
using namespace features::vip;
}  // namespace features::contests
