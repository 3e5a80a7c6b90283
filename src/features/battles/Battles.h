#pragma once
#include "engine/Layers.h"

// Two players, one slot: who wins more in the same number of spins takes the stakes of both.
//
// A player's bid for a battle ends if he cancels or declines it, signs out, or leaves the battle page while somebody is
// looked for; the client also ends one that has become dearer or too old, or that a friend's invitation replaces. The
// log says why, with each order to end one (BattleLobbyController.cpp).
namespace features::wallet {}
namespace features::sharing {}
namespace features::battles {
using namespace lobby;
using namespace features::wallet;
using namespace features::sharing;
}  // namespace features::battles
