#pragma once
#include <chrono>
#include <cmath>
#include <memory>
#include <optional>
#include <vector>

#include "engine/draw/Batch.h"
#include "engine/draw/Painter.h"

namespace engine {

// Puts the corners of a shape into the batch: each with its pixel, its place on the picture and its colour.
class Brush {
 public:
  Brush(Batch& batch, const Matrix& matrix, Area area, const TextureRegion& region, const Corners& colors, Color tint,
        bool additive);
  int Corner(Vec2 place, float cover = 1) { return Corner(place, region.At((place - area.min) / area.size), cover); }
  int Corner(Vec2 place, Vec2 on, float cover = 1);
  void Rectangle(Area part);
  void Quad(int a, int b, int c, int d) {
    batch.Triangle(a, b, c);
    batch.Triangle(a, c, d);
  }
  Batch& batch;

 private:
  Matrix matrix;
  Area area;
  TextureRegion region;
  Corners colors;
  bool additive, even;
  uint32_t packed = 0;
};

// The line around a rounded rectangle, counter-clockwise, that can be drawn at any distance from itself.
struct Rim {
  struct Point {
    Vec2 center, normal, corner;  // of the arc; outwards; towards the rectangle's corner
    float radius;
    Vec2 At(float distance) const {
      float reach = radius + distance;
      return center + (reach < 0 ? corner : normal) * reach;
    }
  };
  std::vector<Point> points;
  void Set(Area area, const Radii& radii, float pixelsPerUnit);
};

struct Painter::State {
  Batch batch;
  int now = 0, tidied = 0;  // seconds
  bool settled = true, complete = true, moved = false;
  size_t room = 0;        // for pictures in this frame
  bool preloads = false;  // nothing shows yet, so pictures may take their time

  struct Surface {  // what is drawn on: the screen, a target or a layer
    GLuint buffer;
    Vec2 origin, size;  // pixels; where it lies on what it will be drawn on
  };
  struct Outer {  // put back at End
    Matrix matrix;
    Color tint;
    Effect effect;
    size_t clips, surfaces;
    std::optional<Stencil> stencil;
    bool muted;
  };
  struct Scratch {
    std::unique_ptr<Texture> texture;
    GLuint buffer = 0;
    bool used = false;
  };
  struct Layer {
    int scratch = -1;  // -1: none, since no part of it could show
    Area area;
    std::optional<Stencil> outer;
  };
  struct Mask {
    std::optional<Stencil> stencil;  // one inside another: put on a layer that holds what is inside
    bool layered = false;
  };
  std::vector<Surface> surfaces;
  std::vector<Outer> outers;
  std::vector<Area> clips{Area{}};  // an empty area before Begin
  std::vector<Layer> layers;
  std::vector<Mask> masks;
  std::vector<Scratch> pool;
  Rim rim;
  Variant soft;  // the screen as it was below what blurs it
  std::chrono::steady_clock::time_point softSince{};
  void Soften(const Painter& painter, Area area, const Corners& colors);

  void Begin(Painter& painter, Surface surface, std::optional<Color> clear);
  void Aim();
  void Clip(Area area);
  int TakeScratch(Vec2 size);
  void PushLayer(Area area);  // what is drawn until the matching pop is put down as one picture
  void PopLayer();

  Shading ShadingOf(const Effect& effect, const TextureRegion& region);
  PicturePtr noise;

  bool Arrives(const Painter& painter, const Picture& picture);  // false: it can't be drawn in this frame
  Picture::Data& Ready(const Picture& picture);
  Brush Solid(const Painter& painter, Area area, const Corners& colors);
  // No value when the picture is missing (its stand-in was drawn) or can't be seen. Whole pictures may come from a
  // smaller copy.
  std::optional<Brush> Use(Painter& painter, const PicturePtr& picture, Area area, const Corners& colors, bool whole);
  void DrawStandIn(Painter& painter, const Picture& picture, Area area);
  void DrawLetters(const TextLayout& text, const Matrix& place, const Effect& effect, int characters);
};

Area BoundsOf(const Matrix& matrix, Area area);
inline Area Grown(Area area, Vec2 margin) {  // by parts of its size on each side
  return {area.min - area.size * margin, area.size * (margin * 2 + Vec2{1, 1})};
}
inline float ScaleOf(const Matrix& matrix) { return std::sqrt(std::abs(matrix.Determinant())); }
inline Vec2 PixelsOf(const Matrix& matrix, Area area) {  // how many an area covers along its sides
  return {matrix.Direction({area.size.x, 0}).Length(), matrix.Direction({0, area.size.y}).Length()};
}

}  // namespace engine
