#pragma once
#include "engine/base/Enum.h"

namespace core {

// Which waiting popup comes next.
NAMED_ENUM(PopupPriority, Low = 0, Normal = 1, High = 2, TutorialVeryHigh = 3)

}  // namespace core
