/*
 * Finds a game's picture by trying the folders of its server text, its id and its Played() id, in
 * this order.
 */
#include "core/GamePicture.h"

#include "engine/draw/Picture.h"

namespace core {

std::string PictureOf(const Game& game, std::string_view kind) {
  for (const std::string& folder : {game.server, game.id, game.Played().id}) {
    std::string picture = "games/" + folder + "/" + std::string(kind);
    if (!folder.empty() && engine::Picture::Exists(picture)) return picture;
  }
  return {};
}

}  // namespace core
