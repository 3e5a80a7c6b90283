/*
 * Turns the points and their colors into one styled line for the painter, and draws nothing with
 * fewer than two points.
 */
#include "engine/ui/Polyline.h"

namespace engine {
namespace {
const Component::Known<Polyline> known;
}

Polyline::Polyline() = default;

void Polyline::Paint(Painter& painter, Area) {
  if (points.size() < 2) return;
  std::vector<LinePoint> line;
  // Points beyond the end of the colors get a default Color.
  for (size_t i = 0; i < points.size(); ++i) line.push_back({points[i], i < colors.size() ? colors[i] : Color{}});
  LineStyle style;
  style.width = width;
  style.closed = closed;
  style.roundEnds = round;
  style.join = round ? LineStyle::Join::Round : LineStyle::Join::Miter;
  painter.DrawLine(line, style);
}

}  // namespace engine
