#pragma once
#include "engine/Layers.h"

// The client listens: a wake word, then what the player wants, in Russian.
namespace features::voice {
using namespace lobby;
using namespace play;
}  // namespace features::voice
