#pragma once
#include "core/names/TypePrize.h"

namespace core {

// The tag that shows a prize's picture inside a text; empty, and logged, for a prize without one.
std::string GetSpriteInLocalizationByType(TypePrize prize);

}  // namespace core
