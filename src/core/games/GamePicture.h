#pragma once
#include <map>
#include <string>
#include <string_view>

#include "core/games/Game.h"

namespace core {

// "tile_single": that of the look that the game wears now, its own, or that of the game that it is another look of;
// empty: there is none.
std::string PictureOf(const Game& game, std::string_view kind);

// While the casino shows a game in another look, its pictures and its name are those of that look.
void WearLooks(std::map<PageId, PageId> looks);  // of all games that do
PageId ShownLook(PageId game);                   // its own page, if it wears none
std::string TitleOf(const Game& game);           // as the lobby calls it; empty: nobody knows it

}  // namespace core
