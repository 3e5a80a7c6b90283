#pragma once
#include "engine/Layers.h"

// Friends whom the player brings along, and what he gets for them.
namespace features::referral {
using namespace lobby;
}
