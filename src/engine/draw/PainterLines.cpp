/*
 * Turns a line of coloured points into a strip of triangles with soft edges. DrawLine drops points
 * that coincide, Ribs lays cuts across the line from its beginning to its end, and DrawLine then
 * joins each cut to the one before. The order of the cuts is the order of the strip, so whatever
 * adds a cut must add it where the line passes it.
 */
#include "engine/draw/PainterState.h"

namespace engine {
namespace {

// A cut across the line: its two edges, each with the way outwards, along which it fades.
struct Rib {
  Vec2 left, right, leftOut, rightOut;
  Color color;
};

Vec2 Side(Vec2 way) { return {-way.y, way.x}; }
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

class Ribs {
 public:
  Ribs(std::vector<Rib>& out, const LineStyle& style, float scale) : ribs(out), style(style), half(style.width / 2) {
    // More steps for a line that is wider on the screen, but growing with the root only: a half
    // width of 16 pixels gives 10.
    steps = std::clamp(static_cast<int>(std::sqrt(half * scale) * 2.5f), 2, 24);
  }

  void Straight(Vec2 at, Vec2 way, Color color) {
    Vec2 side = Side(way);
    ribs.push_back({at + side * half, at - side * half, side, -side, color});
  }

  // Half a disc; `way` leads along the line, into it at the start and out of it at the end.
  void End(Vec2 at, Vec2 way, Color color, bool start) {
    if (!style.roundEnds) return Straight(at, way, color);
    // At the start the angle runs back from a quarter turn to 0, so the ribs open from the tip; at
    // the end they close towards it.
    for (int i = 0; i <= steps; i++) {
      float angle =
          std::numbers::pi_v<float> / 2 * static_cast<float>(start ? steps - i : i) / static_cast<float>(steps);
      Vec2 along = way * std::sin(angle) * (start ? -1.0f : 1.0f), side = Side(way) * std::cos(angle);
      ribs.push_back({at + (along + side) * half, at + (along - side) * half, along + side, along - side, color});
    }
  }

  // The inner edge meets in one place, so that nothing is covered twice; the outer one goes round, pointed or straight.
  void Join(Vec2 at, Vec2 in, Vec2 out, float shortest, Color color) {
    // The sum of two unit vectors: 2 long when the line goes straight on, about 1.41 at a right
    // angle, 0 when it turns back.
    Vec2 middle = Side(in) + Side(out);
    float length = middle.Length();
    if (length > 1.999f) return Straight(at, in, color);
    float turn = Cross(in, out) >= 0 ? 1.0f : -1.0f;  // to the left: the left edge is the inner one
    Vec2 inwards = length > 0.05f ? middle * (turn / length) : -in;
    // Where the inner edges cross: with a half width of 2, a right angle gives 4 / 1.41, about
    // 2.83. The cap keeps a sharp turn from reaching far past a short neighbouring piece.
    float reach = std::min(2 * half / std::max(length, 0.05f), std::max(shortest, half));
    Vec2 inner = at + inwards * reach;
    auto add = [&](Vec2 outwards, float distance) {
      Vec2 outer = at + outwards * distance;
      if (turn > 0) ribs.push_back({inner, outer, inwards, outwards, color});
      else ribs.push_back({outer, inner, outwards, inwards, color});
    };
    // A point would grow without end as the turn sharpens; from a length of 0.5 down the corner is
    // cut straight instead.
    if (style.join == LineStyle::Join::Miter && length > 0.5f) return add(-inwards, 2 * half / length);
    Vec2 from = Side(in) * -turn, to = Side(out) * -turn;
    if (style.join != LineStyle::Join::Round) {
      add(from, half);
      return add(to, half);
    }
    float angle = std::atan2(Cross(from, to), Dot(from, to));
    // `steps` stands for a quarter turn: with 10 of them, 30 degrees take 4.
    int count = std::max(
        1, static_cast<int>(std::ceil(std::abs(angle) / (std::numbers::pi_v<float> / 2) * static_cast<float>(steps))));
    for (int i = 0; i <= count; i++) {
      float a = angle * static_cast<float>(i) / static_cast<float>(count), c = std::cos(a), s = std::sin(a);
      add({from.x * c - from.y * s, from.x * s + from.y * c}, half);
    }
  }

  // All along the line: how it begins, turns and ends.
  void Follow(const std::vector<LinePoint>& points, bool closed) {
    size_t count = points.size();
    auto step = [&](size_t i) { return points[(i + 1) % count].at - points[i].at; };
    // Divides by the length, so neighbouring points must differ; DrawLine sees to that.
    auto way = [&](size_t i) { return step(i) / step(i).Length(); };
    for (size_t i = 0; i < count; i++) {
      const auto& [at, color] = points[i];
      size_t before = (i + count - 1) % count;
      if (!closed && i == 0) End(at, way(0), color, true);
      else if (!closed && i == count - 1) End(at, way(before), color, false);
      else Join(at, way(before), way(i), std::min(step(before).Length(), step(i).Length()), color);
    }
    if (closed) ribs.push_back(ribs.front());
  }

 private:
  std::vector<Rib>& ribs;
  const LineStyle& style;
  float half;
  int steps;
};

}  // namespace

void Painter::DrawLine(std::span<const LinePoint> given, const LineStyle& style) {
  static thread_local std::vector<LinePoint> points;
  static thread_local std::vector<Rib> ribs;
  points.clear();
  ribs.clear();
  for (const LinePoint& point : given)
    if (points.empty() || (point.at - points.back().at).Length() > 1e-3f) points.push_back(point);
  if (style.closed && points.size() > 2 && (points.front().at - points.back().at).Length() < 1e-3f) points.pop_back();
  if (points.size() < 2 || style.width <= 0) return;
  float scale = std::max(ScaleOf(matrix), 1e-4f);
  Ribs(ribs, style, scale).Follow(points, style.closed && points.size() > 2);

  Brush brush = state->Solid(*this, {{}, {1, 1}}, {});
  // Asked for after Solid, which may have started another texture.
  Vec2 white = Atlas::Instance().White(state->batch.Texture());
  bool additive = effect.kind == Effect::Kind::Additive;
  // Half a pixel, but no more than half the width: the inner corners of a thin line meet in its
  // middle and don't cross.
  float fade = std::min(0.5f / scale, style.width / 2);
  auto corner = [&](Vec2 place, Color color, float cover) {
    color = color * tint;
    return state->batch.Corner(matrix(place), white, Batch::Pack(color.WithAlpha(color.a * cover), additive));
  };
  int last = -1;
  for (const Rib& rib : ribs) {
    int first = corner(rib.left + rib.leftOut * fade, rib.color, 0);
    corner(rib.left - rib.leftOut * fade, rib.color, 1);
    corner(rib.right - rib.rightOut * fade, rib.color, 1);
    corner(rib.right + rib.rightOut * fade, rib.color, 0);
    // Four corners to a rib make three strips between two ribs: fade, body, fade.
    if (last >= 0)
      for (int i = 0; i < 3; i++) brush.Quad(last + i, last + i + 1, first + i + 1, first + i);
    last = first;
  }
  state->batch.Finish();
}

}  // namespace engine
