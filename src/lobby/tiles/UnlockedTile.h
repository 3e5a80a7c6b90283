#pragma once
#include <string>

#include "engine/Layers.h"

namespace lobby {

// The tile of a game that just opened says so: its lock bursts and light runs over it.
void ShowUnlocked(const std::string& serverId);

}  // namespace lobby
