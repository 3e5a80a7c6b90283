#pragma once
#include "engine/base/Enum.h"

namespace core {

// Colours that a special skin replaces.
NAMED_ENUM(ThemePairsElementColor, Tikets = 0)

}  // namespace core
