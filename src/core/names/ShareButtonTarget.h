/*
 * Numbers the targets a share button can have, 0 to 3.
 */
#pragma once
#include "engine/base/Enum.h"

namespace core {

NAMED_ENUM(ShareButtonTarget, VK = 0, FB = 1, DevicesNative = 2, OK = 3)

}  // namespace core
