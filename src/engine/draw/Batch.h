#pragma once
#include "engine/draw/PictureData.h"

namespace engine {

// What the graphics side does to the colours of a picture.
struct Shading {
  Effect::Kind kind = Effect::Kind::Plain;  // Plain, Grey, Highlight or Dissolve
  float amount = 0;
  Color color;
  Skin skin, noise;  // of the picture that dissolves, and where it goes first
  friend bool operator==(const Shading&, const Shading&) = default;
};

// Lets through what lies under the opaque parts of a picture, or under the others.
struct Stencil {
  Skin skin;
  Matrix place;  // from pixels to the picture, 0 to 1
  bool inverted = false;
  friend bool operator==(const Stencil&, const Stencil&) = default;
};

// Triangles on their way to the graphics side. They are gathered while texture and shading stay the same, and cut to
// the clip rectangle here: so a change of clip costs no call.
class Batch {
 public:
  Batch();

  void Aim(GLuint buffer, Vec2 origin, Vec2 size);  // pixels; origin is the place of the buffer's lower left corner
  Area clip;                                        // pixels
  void Wear(const std::optional<Stencil>& stencil);
  const std::optional<Stencil>& Worn() const { return stencil; }

  // A shape: Start, its corners and triangles (by the number of the corner within the shape), Finish.
  void Start(GLuint texture, const Shading& shading = {});
  int Corner(Vec2 place, Vec2 on, uint32_t color) {
    corners.push_back({place, on, color});
    return static_cast<int>(corners.size() - first) - 1;
  }
  void Triangle(int a, int b, int c) {
    uint32_t start = static_cast<uint32_t>(first);
    order.insert(order.end(), {start + a, start + b, start + c});
  }
  void Finish();

  void Flush();
  GLuint Texture() const { return texture; }
  int calls = 0;

  static uint32_t Pack(Color color, bool additive);

 private:
  struct Vertex {
    Vec2 place, on;
    uint32_t color;
  };
  void CutTriangle(uint32_t a, uint32_t b, uint32_t c);

  std::vector<Vertex> corners;
  std::vector<uint32_t> order, uncut;
  size_t first = 0, firstOrder = 0;
  GLuint texture = 0;
  Shading shading;
  std::optional<Stencil> stencil;
  Vec2 origin, size;
  GLuint target = 0;

  GLuint array = 0, cornerBuffer = 0, orderBuffer = 0;
  struct Program {
    GLuint id = 0;
    GLint view, amount, color, bounds, noise, stencilSkin, stencilTurn, stencilMove, inverted;
  };
  std::array<Program, 16> programs;  // each kind of shading, without and with a stencil
  const Program& Use();
  void SetShading(const Program& program);
};

}  // namespace engine
