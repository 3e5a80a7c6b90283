#pragma once
#include <string>

#include "engine/Layers.h"

namespace lobby {

// A title on two lines for a tile: broken at its first blank, or one that begins with "The" into lines of this length.
std::string OnTwoLines(const std::string& title, int charsInLine);

}  // namespace lobby
