#pragma once
#include "engine/Rooms.h"

// What a player shows to his friends.
namespace features::sharing {
using namespace lobby;
}
