#pragma once
#include "engine/Layers.h"

// Games that run faster, games as rows of text, and great wins shown once more.
namespace features::turbo {
using namespace lobby;
}
