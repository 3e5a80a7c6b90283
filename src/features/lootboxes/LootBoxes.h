#pragma once
#include "engine/Layers.h"

// Boxes with surprises, of two kinds.
namespace features::lootboxes {
using namespace lobby;
}
