#pragma once
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"

namespace slots {

// Where on the screen there is room for one thing more. All that is drawn there counts, but for backgrounds, what
// covers the whole screen, and other sayings; most of all what is drawn later, and would cover the thing.
class FreeRoom {
 public:
  // The thing is to stand in its parent. What comes soon may be invisible now: its place is taken, too.
  explicit FreeRoom(const Object* object, const std::vector<Ref<Object>>& soon = {});
  struct Found {
    Vec2 middle;     // on the screen
    int covers = 0;  // so much of what is drawn there
  };
  Found Find(Vec2 size) const;  // where it covers least, and is nearest to the middle
  int Covers(Vec2 middle, Vec2 size) const;

 private:
  void Add(const Object* object, float alpha);
  void Mark(Area area);
  // Before the first row and column stands a 0.
  int& At(int column, int row) { return taken[static_cast<size_t>(row + 1) * (columns + 2) + column + 1]; }
  int Below(int column, int row) const {  // layers in all squares to the left of this corner and below it
    return taken[static_cast<size_t>(row) * (columns + 2) + column];
  }
  int Layers(int column, int row, int wide, int high) const {
    return Below(column + wide, row + high) - Below(column, row + high) - Below(column + wide, row) +
           Below(column, row);
  }

  const Object* own;
  int weight = 1;  // of what is marked now
  Area bounds;
  int columns, rows;
  std::vector<int> taken;
};

}  // namespace slots
