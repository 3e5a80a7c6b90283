#pragma once
#include "engine/base/Enum.h"

namespace core {

// Where analytics events go; Marquell is our own collector.
NAMED_ENUM(AnalyticSystem, Attribution = 0, ProductAnalytics = 1, Vendor = 2, Marquell = 3)

}  // namespace core
