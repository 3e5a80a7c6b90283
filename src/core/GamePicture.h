#pragma once
#include "core/Game.h"

namespace core {

// "tile_single": the game's own, or that of the game that it is another look of; empty: there is none.
std::string PictureOf(const Game& game, std::string_view kind);

}  // namespace core
