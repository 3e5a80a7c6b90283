#pragma once
#include <optional>

#include "engine/Layers.h"

namespace slots {

// In place of what the player has chosen, until the client ends: how a new look wants to be seen. Nothing: his choice.
std::optional<bool>& FullAnimationsOverride();

}  // namespace slots
