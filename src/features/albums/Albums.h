#pragma once
#include "engine/Layers.h"

// Pictures in pieces that a player finds in some games.
namespace features::sharing {}
namespace features::albums {
using namespace lobby;
}
