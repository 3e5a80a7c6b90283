#pragma once
#include "engine/base/Enum.h"

namespace core {

// The steps of the VIP club.
NAMED_ENUM(VipStatus, None = 0, BRONZE = 1, SILVER = 2, GOLD = 3, DIAMOND = 4)

}  // namespace core
