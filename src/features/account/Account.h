#pragma once
#include "engine/Rooms.h"

// Who the player is to the casino, and what he agreed to.
namespace features::account {
using namespace shell;
}
