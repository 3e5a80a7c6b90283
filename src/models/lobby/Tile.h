#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "models/lobby/Sticker.h"

namespace models {

NAMED_ENUM(LobbyImagesSizeType, singleTile = 0, doubleVTile = 1, doubleHTile = 2, randomGameTile = 3)
LobbyImagesSizeType GetSizeTypeByRemoteName(const std::string& name);

// A place in the lobby's grid, known by its `Type`: the game's page name in upper case.
class Tile : public Owner {
 public:
  Tile() = default;

  float BetSumAmount = field("betSumAmount");
  bool Fixed = field("fixed");  // keeps its place when the tiles are put in another order
  LobbyImagesSizeType SizeType = GetSizeTypeByRemoteName(field("size"));
  int Order = field("order");
  std::string Type = field("type");
  std::vector<Sticker> Stickers = field("stickers");

  void UpdateLobbyTile(const Tile& tile);
  Event<Tile*> Updated;

 private:
  bool tellsStickers = !raw("stickers").IsNull();
};
using Tiles = std::vector<std::shared_ptr<Tile>>;

}  // namespace models
