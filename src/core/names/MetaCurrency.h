#pragma once
#include "engine/base/Enum.h"

namespace core {

// The currencies beside money: crystals, rubies and sparks.
NAMED_ENUM(MetaCurrency, None = 0, TYPE_10 = 10, TYPE_20 = 20, TYPE_30 = 30)

}  // namespace core
