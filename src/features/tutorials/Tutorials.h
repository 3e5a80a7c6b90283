#pragma once
#include "engine/Layers.h"

// Hints that show a newcomer the way, each once.
namespace features::tutorials {
using namespace lobby;
}
