#pragma once
#include "engine/Rooms.h"

// The player's mailbox of the casino's messages.
namespace features::inbox {
using namespace lobby;
}
