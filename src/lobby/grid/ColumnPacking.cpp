/*
 * Puts each tile into the first column with room for it, counting in fills how much of each is
 * taken.
 */
#include "lobby/grid/ColumnPacking.h"

namespace lobby {

ColumnPacking::Place ColumnPacking::Add(LobbyImagesSizeType size) {
  constexpr float wide = 0.75f;  // leaves room for two single tiles, or for another wide one
  bool isWide = size == LobbyImagesSizeType::doubleHTile, isSingle = size == LobbyImagesSizeType::singleTile;
  // A tall tile matches no column, so it opens its own.
  auto found = std::ranges::find_if(fills, [&](float fill) { return (isSingle && fill < 2) || (isWide && fill <= 1); });
  Place place{static_cast<size_t>(found - fills.begin()), found == fills.end()};
  if (place.opensColumn) fills.push_back(0);
  float& fill = fills[place.column];
  if (!isWide) {
    fill += size == LobbyImagesSizeType::doubleVTile ? 2 : 1;
    return place;
  }
  // A fill of 0.75 means that a wide tile already stands there alone; the second one completes the
  // column without a row.
  place.opensRow = fill != wide;
  fill += wide;
  // Two wide ones add up to 1.5, which would still let a single tile in, so the column is marked
  // full.
  if (fill == 2 * wide) fill = 2;
  return place;
}

}  // namespace lobby
