#pragma once
#include "engine/base/Enum.h"

namespace core {

// Material colours that follow the theme.
NAMED_ENUM(ThemeElementMaterialColor, PrimaryColorN02 = 0, Rules_DCDCDCto3B2D54 = 1)

}  // namespace core
