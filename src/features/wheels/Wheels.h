#pragma once
#include "engine/Layers.h"

// The bonus wheels: the wheel of fortune, the super wheel and the secret ones. The casino gives them, and decides where
// they stop.
namespace features::wheels {
using namespace lobby;
}
