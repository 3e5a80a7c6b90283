#pragma once
#include "engine/Layers.h"

// What a player shows to his friends.
namespace features::sharing {
using namespace lobby;
}
