#pragma once
#include <optional>
#include <vector>

#include "engine/draw/Triangles.h"

namespace engine {

// Triangles on their way to the graphics side. Neighbours of the same texture and shading go over in one call. They are
// cut to the clip rectangle here: so a change of clip costs no call.
class Batch {
 public:
  Batch();

  void Aim(GLuint buffer, Vec2 origin, Vec2 size);  // pixels; origin is the place of the buffer's lower left corner
  Area clip;                                        // pixels
  void SetStencil(const std::optional<Stencil>& stencil);
  const std::optional<Stencil>& GetStencil() const { return look.stencil; }

  // A shape: Start, its corners and triangles (by the number of the corner within the shape), Finish.
  void Start(GLuint texture, const Shading& shading = {});
  int Corner(Vec2 place, Vec2 on, uint32_t color) {
    now.corners.push_back({place, on, color});
    return static_cast<int>(now.corners.size() - first) - 1;
  }
  void Triangle(int a, int b, int c) {
    uint32_t start = static_cast<uint32_t>(first);
    now.order.insert(now.order.end(), {start + a, start + b, start + c});
  }
  void Finish();

  void Flush();        // all of them go over now
  bool muted = false;  // true: no triangle is drawn

  // The screen keeps its picture from frame to frame. Between these two calls triangles are only collected; the second
  // draws them, and only where they differ from the last frame. A Flush in between draws the whole screen.
  void BeginScreen(Color clear);
  void EndScreen();
  // What the screen holds so far goes over, and what follows begins anew, unless it is what went over here the last
  // time: then it is left out, as it also is if `isDue` is false.
  bool PutBehind(bool isDue);

  GLuint Texture() const { return look.texture; }
  int calls = 0;

  static uint32_t Pack(Color color, bool additive);

 private:
  using Look = Triangles::Look;
  using Vertex = Triangles::Vertex;
  void CutTriangle(uint32_t a, uint32_t b, uint32_t c);
  void Send(const Triangles& what);
  void Fill(Color color);

  Triangles now, part;
  std::vector<uint32_t> uncut;
  size_t first = 0, firstOrder = 0;
  Look look;
  bool isNewLook = true;
  Vec2 origin, size;
  GLuint target = 0;
  std::optional<Color> clear;  // while the screen is drawn
  struct {                     // what stands there
    Triangles triangles;
    std::optional<Color> clear;
    uint64_t version = 0;
  } before;
  struct {  // what went over first
    Triangles triangles;
    std::optional<Color> clear;
    bool isOfThisFrame = false;
  } behind;

  GLuint array = 0, cornerBuffer = 0, orderBuffer = 0;
  struct Program {
    GLuint id = 0;
    GLint view, amount, color, bounds, noise, stencilSkin, stencilTurn, stencilMove, inverted;
  };
  const Program& Use(const Look& wanted);
  void SetShading(const Program& program, const Look& wanted);
};

}  // namespace engine
