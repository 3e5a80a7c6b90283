#pragma once
#include "engine/Layers.h"

// Sparks are won in some slots and in the hunt; they take part in a raffle for crystals, and fill a pinata.
namespace features::wallet {}
namespace features::sparks {
using namespace lobby;
using namespace features::wallet;
}  // namespace features::sparks
