#pragma once
#include "engine/Layers.h"

// Who the player is to the casino, and what he agreed to.
namespace features::account {
using namespace shell;
}
