#pragma once
#include "engine/Rooms.h"

// Boxes with surprises, of two kinds.
namespace features::lootboxes {
using namespace lobby;
}
