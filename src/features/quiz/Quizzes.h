#pragma once
#include "engine/Layers.h"

// Short series of questions with pictures, which the casino asks for fun.
namespace features::quiz {
using namespace lobby;
}
