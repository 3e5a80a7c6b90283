#pragma once
#include "engine/base/Enum.h"
#include "engine/base/Math.h"

namespace core {

// What a theme sets on an element.
NAMED_ENUM(ThemeElementType, ColorBlock = 0, Color = 1, Sprite = 2, SpriteState = 3, Material = 4, MaterialColor = 5,
           TMPSpriteAsset = 6)

}  // namespace core
