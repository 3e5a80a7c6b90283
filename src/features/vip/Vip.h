#pragma once
#include "engine/Layers.h"

// The VIP club: what the player's status opens, what it pays, and how he keeps it.
namespace features::vip {
using namespace lobby;
}
