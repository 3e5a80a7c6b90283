#pragma once
#include <optional>

#include "engine/Layers.h"

namespace slots {

// Overrides the player's setting for full animations until the client ends. No value: the player's setting counts.
std::optional<bool>& FullAnimationsOverride();

}  // namespace slots
