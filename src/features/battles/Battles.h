#pragma once
#include "engine/Layers.h"

// Two players, one slot: who wins more in the same number of spins takes the stakes of both.
namespace features::wallet {}
namespace features::sharing {}
namespace features::battles {
using namespace lobby;
using namespace features::wallet;
using namespace features::sharing;
}  // namespace features::battles
