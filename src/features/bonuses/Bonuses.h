#pragma once
#include "engine/Layers.h"

// Bonus money: what the casino adds to a deposit, and what must be played before it is the player's own.
namespace features::bonuses {
using namespace lobby;
}
