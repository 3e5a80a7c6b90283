#pragma once
#include "engine/Rooms.h"

// How much may be played without an account.
namespace features::demolimit {
using namespace lobby;
}
