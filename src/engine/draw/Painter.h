#pragma once
#include <chrono>
#include <limits>
#include <memory>
#include <optional>
#include <span>

#include "engine/draw/Effect.h"

namespace engine {

class Screen;
class Target;
class TextLayout;

// The colours of a rectangle's corners; one colour serves for all.
struct Corners {
  Color bottomLeft, topLeft, topRight, bottomRight;
  Corners(Color all = {}) : bottomLeft(all), topLeft(all), topRight(all), bottomRight(all) {}
  Corners(Color bottomLeft, Color topLeft, Color topRight, Color bottomRight)
      : bottomLeft(bottomLeft), topLeft(topLeft), topRight(topRight), bottomRight(bottomRight) {}
  static Corners Down(Color top, Color bottom) { return {bottom, top, top, bottom}; }
  static Corners Across(Color left, Color right) { return {left, left, right, right}; }
};

// Radii of the corners of a rounded rectangle; one number serves for all.
struct Radii {
  float bottomLeft = 0, topLeft = 0, topRight = 0, bottomRight = 0;
  Radii(float all = 0) : bottomLeft(all), topLeft(all), topRight(all), bottomRight(all) {}
  Radii(float bottomLeft, float topLeft, float topRight, float bottomRight)
      : bottomLeft(bottomLeft), topLeft(topLeft), topRight(topRight), bottomRight(bottomRight) {}
};

// Which part of a partly filled picture shows.
struct Filling {
  enum class Way { Horizontal, Vertical, Radial };
  // Where the filling starts: left or right if it is horizontal, bottom or top if it is vertical.
  enum class Origin { Bottom, Left, Top, Right };
  Way way = Way::Horizontal;
  Origin origin = Origin::Left;
  bool clockwise = true;
  float amount = 1;
};

constexpr EnumName<Filling::Way> fillingWays[] = {
    {Filling::Way::Horizontal, "horizontal"}, {Filling::Way::Vertical, "vertical"}, {Filling::Way::Radial, "radial"}};
constexpr std::span<const EnumName<Filling::Way>> NamesOf(Filling::Way) { return fillingWays; }
constexpr EnumName<Filling::Origin> fillingOrigins[] = {{Filling::Origin::Bottom, "bottom"},
                                                        {Filling::Origin::Left, "left"},
                                                        {Filling::Origin::Top, "top"},
                                                        {Filling::Origin::Right, "right"}};
constexpr std::span<const EnumName<Filling::Origin>> NamesOf(Filling::Origin) { return fillingOrigins; }

struct LinePoint {
  Vec2 at;
  Color color;
};

struct LineStyle {
  enum class Join { Round, Miter, Bevel };
  float width = 4;
  Join join = Join::Round;
  bool roundEnds = true;
  bool closed = false;
};

// A corner of a triangle of a mesh; on runs over the picture from 0 to 1, from its lower left corner.
struct MeshPoint {
  Vec2 at, on;
  Color color;
};

// Draws on the screen or on a target, from back to front. Everything goes into one batch of triangles that is handed
// over when the texture or the effect changes. Coordinates are y upwards; `matrix` leads from them to pixels.
class Painter {
 public:
  Matrix matrix;
  Color tint;  // multiplies the colours of all that is drawn: the opacity of a group
  Effect effect;

  Painter();
  ~Painter();
  Painter(const Painter&) = delete;

  // Drawing stands between Begin and End. A target can be drawn on while the screen waits.
  void Begin(Screen& screen, std::optional<Color> clear = Color{0, 0, 0, 1});
  void Begin(Target& target, std::optional<Color> clear = Color{0, 0, 0, 0});
  void End();

  // A picture leaves the memory once it hasn't been drawn for twice this time. Whatever is on the screen is drawn again
  // before that.
  static constexpr std::chrono::seconds longestRest{6};

  // Then a frame of the screen waits for no large picture: they are read beside it. Such a frame isn't complete and
  // shouldn't be shown; the next one may be.
  bool readsBeside = false;
  // For so long a blurred background is used again, although what lies behind it has moved.
  std::chrono::milliseconds softFor{0};
  bool IsComplete() const;
  // In place of Begin: doesn't draw, but loads all that drawing will need.
  void Preload(Vec2 size);

  void Fill(Area area, const Corners& colors);
  void FillRounded(Area area, const Radii& radii, const Corners& colors);
  void FrameRounded(Area area, const Radii& radii, float width, const Corners& colors);  // the line lies inside
  void Shadow(Area area, float radius, float blur, Color color);

  // Without a picture each of these is plain colour.
  void Draw(const PicturePtr& picture, Area area, const Corners& colors = {});
  void DrawRounded(const PicturePtr& picture, Area area, const Radii& radii, const Corners& colors = {});
  // Corners keep their size times `scale`; the middle can stay open.
  void DrawSliced(const PicturePtr& picture, Area area, const Corners& colors = {}, float scale = 1,
                  bool middle = true);
  void DrawTiled(const PicturePtr& picture, Area area, const Corners& colors = {}, float scale = 1);
  void DrawFilled(const PicturePtr& picture, Area area, const Filling& filling, const Corners& colors = {});
  void DrawMesh(const PicturePtr& picture, std::span<const MeshPoint> points, std::span<const uint16_t> triangles);
  void DrawLine(std::span<const LinePoint> points, const LineStyle& style);

  // The layout's box has its lower left corner at `at`. Only the first `characters` show.
  void Draw(const TextLayout& text, Vec2 at = {}, int characters = std::numeric_limits<int>::max());

  // Only what lies inside the area is drawn until the matching pop; nested areas leave what they share. A turned area
  // clips by the upright rectangle around it.
  void PushClip(Area area);
  void PushClip();  // everything shows again, inside a clip: for what sticks out of its list
  void PopClip();
  bool IsVisible(Area area) const;  // false when no pixel of it could show

  // What is drawn until the matching pop shows only where the picture is opaque (or, inverted, where it is not),
  // softly along soft edges.
  void PushMask(const PicturePtr& picture, Area area, bool inverted = false);
  void PopMask();

  // False when letters were stretched because their scale was moving: drawing once more makes them sharp.
  bool IsSettled() const;
  int Calls() const;  // batches handed over since Begin, for measuring

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
