#pragma once
#include <algorithm>

#include "engine/base/Math.h"

namespace engine {

// Finds the number of columns in which cells of one shape fill a room at the largest scale, `most` at most. If more
// columns make the cells smaller by less than `yields`, more columns are taken.
struct LargestCells {
  LargestCells(size_t cells, Vec2 room, Vec2 cell, Vec2 gap, float most, float yields = 0.02f) {
    for (size_t tried = 1; tried <= cells; ++tried) {
      Vec2 shape{static_cast<float>(tried), static_cast<float>((cells + tried - 1) / tried)};
      Vec2 times = room / (shape * (cell + gap) - gap);
      float now = std::min({most, times.x, times.y});
      if (now > scale - yields) {
        scale = now;
        columns = shape.x;
        rows = shape.y;
      }
    }
  }
  float columns = 1, rows = 1, scale = 0;
};

}  // namespace engine
