#pragma once
#include "engine/Layers.h"

// Crystals, rubies and sparks: what the player has of them, what costs them, and how they come.
namespace features::wallet {
using namespace play;
}
