#pragma once
#include "engine/Layers.h"

// The one special offer that the lobby announces.
namespace features::offers {
using namespace lobby;
}
