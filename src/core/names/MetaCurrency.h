#pragma once
#include "engine/base/Enum.h"

namespace core {

// The currencies beside money, by the names that the casino gives them.
NAMED_ENUM(MetaCurrency, None = 0, TYPE_10 = 10, TYPE_20 = 20, TYPE_30 = 30)
inline constexpr MetaCurrency Crystals = MetaCurrency::TYPE_10, Rubies = MetaCurrency::TYPE_20,
                              Sparks = MetaCurrency::TYPE_30;

}  // namespace core
