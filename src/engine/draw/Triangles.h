#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/draw/PictureData.h"

namespace engine {

// What the graphics side does to the colours of a picture.
struct Shading {
  Effect::Kind kind = Effect::Kind::Plain;  // any but those that need no other drawing (Additive, Blur, Outline)
  float amount = 0;
  Color color;
  TextureRegion region, noise;  // of the picture that dissolves, and where it goes first
  friend bool operator==(const Shading&, const Shading&) = default;
};

// Lets through what lies under the opaque parts of a picture, or under the others.
struct Stencil {
  TextureRegion region;
  Matrix place;  // from pixels to the picture, 0 to 1
  bool inverted = false;
  friend bool operator==(const Stencil&, const Stencil&) = default;
};

// Shapes from back to front, each of a few triangles.
struct Triangles {
  struct Vertex {
    Vec2 place, on;
    uint32_t color;
  };
  struct Look {
    GLuint texture = 0;
    Shading shading;
    std::optional<Stencil> stencil;
    friend bool operator==(const Look&, const Look&) = default;
  };
  struct Shape {
    size_t look, corner, order;  // where its own begin
    Area reach;                  // pixels
  };
  std::vector<Look> looks;
  std::vector<Shape> shapes;
  std::vector<Vertex> corners;
  std::vector<uint32_t> order;  // three corners a triangle

  const Look& LookOf(size_t shape) const { return looks[shapes[shape].look]; }
  std::span<const Vertex> CornersOf(size_t shape) const;
  std::span<const uint32_t> OrderOf(size_t shape) const;
  void Add(const Triangles& from, size_t shape);
  void Clear();
};

// Finds the areas of the screen that must be drawn again. They are in whole pixels and don't overlap. Returns no value
// if there are so many that drawing the whole screen is faster.
std::optional<std::vector<Area>> ChangesBetween(const Triangles& before, const Triangles& now, Vec2 screen);

}  // namespace engine
