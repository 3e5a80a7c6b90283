#pragma once
#include "engine/base/Enum.h"

namespace core {

// What counts in a battle.
NAMED_ENUM(ScoreStrategyType, None = 0, WIN_SUM = 1, WIN_MULTIPLIER = 2)

}  // namespace core
