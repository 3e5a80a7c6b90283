#pragma once
#include "engine/base/Enum.h"

namespace core {

// Against whom a battle is played.
NAMED_ENUM(PairType, None = 0, FRIEND = 1, SEARCH_OPPONENT = 2)

}  // namespace core
