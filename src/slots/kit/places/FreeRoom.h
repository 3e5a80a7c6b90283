#pragma once
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Object.h"

namespace engine {
class Graphic;
}

namespace slots {

// The part of its rectangle that a graphic fills. What a picture has around it, such as a shadow, may be covered; so
// may the edge of a text, whose letters seldom fill it.
Area Drawn(const Graphic& graphic);

// Finds a free place on the screen, for example for a toast. Places where something is drawn are avoided, more so where
// it is read or tapped, and most of all where it is drawn later and would cover the object. Backgrounds, objects that
// cover the whole screen, and other toasts don't count.
class FreeRoom {
 public:
  enum class For { Moment, Long };  // what lasts takes no place that others make way from only for a moment
  // `object` is the one to be placed. `soon` are objects that are invisible now, but whose places count as taken.
  explicit FreeRoom(const Object* object, const std::vector<Ref<Object>>& soon = {}, For time = For::Moment);
  struct Found {
    Vec2 middle;     // on the screen
    int covers = 0;  // how much the object would cover there; 0: the place is free
  };
  // Finds the place at which an object of this size covers least. Of several such places it takes the one nearest to
  // `near`, or to the middle of the screen.
  Found Find(Vec2 size, std::optional<Vec2> near = {}) const;
  // How much an object of this size would cover at this place. If it reached over the edge, the largest int.
  int Covers(Vec2 middle, Vec2 size) const;

 private:
  void Add(const Object* object, float alpha);  // marks what this object and its children draw
  void Mark(Area area, int worth = 1);
  int& At(int column, int row) { return taken[static_cast<size_t>(row + 1) * (columns + 2) + column + 1]; }
  int Below(int column, int row) const {  // layers in all squares to the left of this corner and below it
    return taken[static_cast<size_t>(row) * (columns + 2) + column];
  }
  int Layers(int column, int row, int wide, int high) const {
    return Below(column + wide, row + high) - Below(column, row + high) - Below(column + wide, row) +
           Below(column, row);
  }

  const Object* own;
  bool isForLong;
  int weight = 1;  // 1 for objects that are drawn before `own`, 10 for those that are drawn later and would cover it
  Area bounds;
  int columns, rows;  // the screen is divided into small squares
  // For each corner of a square, how much is drawn in all squares to the left of it and below it (`Below`). What is
  // drawn in any area follows from its four corners (`Layers`). The first row and column hold only zeros.
  std::vector<int> taken;
};

}  // namespace slots
