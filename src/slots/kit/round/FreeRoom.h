#pragma once
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"

namespace slots {

// Finds a free place on the screen, for example for a toast. Places where something is drawn are avoided, most of all
// where something is drawn later and would cover the object. Backgrounds, objects that cover the whole screen, and
// other toasts don't count.
class FreeRoom {
 public:
  // `object` is the one to be placed. `soon` are objects that are invisible now, but whose places count as taken.
  explicit FreeRoom(const Object* object, const std::vector<Ref<Object>>& soon = {});
  struct Found {
    Vec2 middle;     // on the screen
    int covers = 0;  // how much it would cover; 0: nothing
  };
  // Where it covers least, and is nearest to this place; to the middle of the screen, if there is none.
  Found Find(Vec2 size, std::optional<Vec2> near = {}) const;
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
  int weight = 1;  // how much the object that is marked now counts
  Area bounds;
  int columns, rows;
  std::vector<int> taken;
};

}  // namespace slots
