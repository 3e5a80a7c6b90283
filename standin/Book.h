#pragma once
#include <string>
#include <vector>

#include "standin/Money.h"

namespace standin {

// What a symbol wins that covers each reel it stands on: the number of reels counts, wherever they are, and every line
// of the game pays it.
Cents WinOfCovered(const std::string& game, const std::vector<int>& window, int symbol, Cents bet);

}  // namespace standin
