#pragma once
#include "engine/Layers.h"

// Goals that the casino sets a player, and the prizes for them.
namespace features::vip {}
namespace features::sharing {}
namespace features::achievements {
using namespace lobby;
}
