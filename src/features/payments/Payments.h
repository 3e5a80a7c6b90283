#pragma once
#include "engine/Layers.h"

// How money comes in and goes out.
namespace features::payments {
using namespace shell;
using namespace play;
}  // namespace features::payments
