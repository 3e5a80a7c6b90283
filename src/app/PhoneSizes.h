#pragma once
#include <string>
#include <vector>

#include "app/Layers.h"

namespace app {

// What shows now and is too small on a phone in the hand: letters below 11 points, and what is drawn lower than 44 to
// tap. One line each, the smallest first: "10.9 pt  .../Row/Caption  How it works".
std::vector<std::string> TooSmallOnAPhone();

}  // namespace app
