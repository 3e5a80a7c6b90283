#pragma once
#include "engine/base/Enum.h"

namespace core {

// The prizes that campaigns and shared wins speak of. PrizeIconType numbers the prize icons.
NAMED_ENUM(PrizeType, None = -1, WheelOfFortune = 0, SuperWheel = 1, Crystal = 2, Ruby = 3, Gold = 4, Silver = 5,
           Bronze = 6, Surprise = 7, BigSurprise = 8, Diamond = 9, Spark = 10)

}  // namespace core
