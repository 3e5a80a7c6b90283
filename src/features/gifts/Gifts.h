#pragma once
#include "engine/Layers.h"

// Spins of a wheel that the casino gives: to whoever ran out of money, and to whoever plays for long.
namespace features::gifts {
using namespace lobby;
}
