/*
 * Maps size names to tile sizes, and brings an existing tile up to date from a fresh one, raising
 * Updated once however many values differ.
 */
#include "models/lobby/Tile.h"

#include "engine/base/Change.h"

namespace models {

LobbyImagesSizeType GetSizeTypeByRemoteName(const std::string& name) {
  if (name == "DOUBLE_V") return LobbyImagesSizeType::doubleVTile;
  if (name == "DOUBLE_H") return LobbyImagesSizeType::doubleHTile;
  return LobbyImagesSizeType::singleTile;
}

void Tile::UpdateLobbyTile(const Tile& tile) {
  // With |= each Change still runs after an earlier difference; || would skip the rest.
  bool changed = Change(BetSumAmount, tile.BetSumAmount);
  changed |= Change(Fixed, tile.Fixed);
  changed |= Change(SizeType, tile.SizeType);
  changed |= Change(Order, tile.Order);
  changed |= Change(Type, tile.Type);
  // Only the sticker types are compared, in order, so new words alone aren't taken over. A fresh
  // tile whose JSON had no stickers leaves the present ones.
  if (tile.tellsStickers &&
      !std::ranges::equal(Stickers, tile.Stickers, {}, &Sticker::TypeSticker, &Sticker::TypeSticker)) {
    Stickers = tile.Stickers;
    changed = true;
  }
  if (changed) Updated.Raise(this);
}

}  // namespace models
