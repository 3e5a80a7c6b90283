#pragma once
#include "engine/base/Enum.h"

namespace core {

// Sets of pictures inside texts that follow the theme.
NAMED_ENUM(ThemeElementSpriteAsset, TutorSpriteAsset = 0)

}  // namespace core
