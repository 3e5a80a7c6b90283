/*
 * Declares a graphic that strokes a line through a list of points and takes its look from data
 * fields.
 */
#pragma once
#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {

// A line through points in the object's own space.
class Polyline : public Graphic {
 public:
  Polyline();
  const std::vector<Vec2>& Points() const { return points; }
  void SetPoints(std::vector<Vec2> value) { Change(points, value); }

  void Paint(Painter& painter, Area area) override;
  // False for every place, even on the line itself.
  bool Covers(Vec2 place) const override { return false; }

 private:
  std::vector<Vec2> points = field("points");
  // Matched to the points by index; may be shorter.
  std::vector<Color> colors = field("colors");
  float width = field("width", 4.0f);
  bool closed = field("closed", false), round = field("round", true);
};

}  // namespace engine
