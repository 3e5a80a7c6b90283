#pragma once
#include "engine/Layers.h"

// The player's mailbox of the casino's messages.
namespace features::inbox {
using namespace lobby;
}
