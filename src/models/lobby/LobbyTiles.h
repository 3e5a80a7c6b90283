#pragma once
#include <string>

#include "models/lobby/Tile.h"

namespace models {

// The answer with the lobby's tiles.
class LobbyTiles {
 public:
  Tiles tiles = SortedByOrder(field("list"));
  bool IsSpecialSkin = IsSpecial(field("skin"));

  // The remote configuration leaves tiles out, and puts games in front or among the others.
  static void ArrangeByConfig(Tiles& list);

 private:
  static Tiles SortedByOrder(Tiles list);
  static void HideTilesByConfig(Tiles& list);
  static void OrderingTilesByConfig(Tiles& list);
  static bool IsSpecial(std::string skin);
};

}  // namespace models
