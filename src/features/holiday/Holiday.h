#pragma once
#include "engine/Layers.h"

// The page of a season: a wish that the player writes, a film, and how it ended.
namespace features::holiday {
using namespace lobby;
}
