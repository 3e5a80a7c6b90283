#pragma once
#include <vector>

#include "models/lobby/Tile.h"

namespace lobby {

// Finds the place of each tile, first fit. A column is two single tiles high and holds two units: a tall tile, two
// single ones, two wide ones, or a wide one with a row of two single ones beside it.
class ColumnPacking {
 public:
  struct Place {
    size_t column = 0;
    bool opensColumn = false;
    bool opensRow = false;  // after this tile: the single ones beside it stand next to one another
  };
  Place Add(LobbyImagesSizeType size);

  const std::vector<float>& Fills() const { return fills; }
  bool LastStandsAlone() const { return !fills.empty() && fills.back() == 1; }

 private:
  std::vector<float> fills;
};

}  // namespace lobby
