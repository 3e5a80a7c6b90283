#pragma once
#include "core/games/Game.h"

namespace core {

// Whether it is a slot. This is known before the game is opened.
bool HasReels(const Game& game);

}  // namespace core
