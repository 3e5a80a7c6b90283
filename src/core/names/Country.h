#pragma once
#include "engine/base/Enum.h"

namespace core {

// The markets.
NAMED_ENUM(Country, Belarus = 0, Nigeria = 1, Sondrevo = 2, Trunvex = 3)

}  // namespace core
