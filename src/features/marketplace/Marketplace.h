#pragma once
#include "engine/Layers.h"

// What crystals and rubies buy: tickets of raffles, and products.
namespace features::vip {}
namespace features::wallet {}
namespace features::marketplace {
using namespace lobby;
using namespace features::vip;
using namespace features::wallet;
}  // namespace features::marketplace
