#pragma once
#include "engine/Layers.h"

// The money box that fills while the player plays.
namespace features::piggybank {
using namespace lobby;
}
