#pragma once
#include "engine/base/Enum.h"

namespace core {

// Materials that follow the theme.
NAMED_ENUM(ThemeElementMaterial, ParticlesMaterial = 0, ZarvelParMaterial = 1, AllOrNotWinMaterial = 2)

}  // namespace core
