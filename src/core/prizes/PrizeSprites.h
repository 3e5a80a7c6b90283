#pragma once
#include "core/names/PrizeIconType.h"

namespace core {

// The tag that shows a prize's picture inside a text; empty, and logged, for a prize without one.
std::string GetSpriteInLocalizationByType(PrizeIconType prize);

}  // namespace core
