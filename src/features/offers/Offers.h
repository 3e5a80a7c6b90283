#pragma once
#include "engine/Rooms.h"

// The one special offer that the lobby announces.
namespace features::offers {
using namespace lobby;
}
