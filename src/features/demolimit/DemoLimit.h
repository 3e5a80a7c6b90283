#pragma once
#include "engine/Layers.h"

// How much may be played without an account.
namespace features::demolimit {
using namespace lobby;
}
