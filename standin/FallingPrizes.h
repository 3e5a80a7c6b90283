#pragma once
#include "standin/Dealer.h"

namespace standin {

// Ways, tall wilds that multiply, and prizes that fall onto those below them; a full column pays besides. "respins" and
// "prizes" of the game's own file say how much.
Dealer FallingPrizes();

}  // namespace standin
