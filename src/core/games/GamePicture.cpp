/*
 * Decides in which look a game appears. WearLooks replaces the whole shared map, and titles and
 * pictures ask ShownLook before they search.
 */
#include "core/games/GamePicture.h"

#include "engine/draw/Picture.h"

namespace core {

static std::map<PageId, PageId> worn;

void WearLooks(std::map<PageId, PageId> looks) { worn = std::move(looks); }

PageId ShownLook(PageId game) {
  auto look = worn.find(game);
  return look == worn.end() ? game : look->second;
}

std::string TitleOf(const Game& game) { return GameOf(ShownLook(game.page)).Title(); }

std::string PictureOf(const Game& game, std::string_view kind) {
  // The look is resolved again in turn: with A to B and B to C, the pictures are C's. The map must
  // therefore not lead round in a circle.
  if (PageId look = ShownLook(game.page); look != game.page) return PictureOf(GameOf(look), kind);
  for (const std::string& folder : {game.server, game.id, game.Played().id}) {
    std::string picture = "games/" + folder + "/" + std::string(kind);
    if (!folder.empty() && engine::Picture::Exists(picture)) return picture;
  }
  return {};
}

}  // namespace core
