#pragma once
#include <span>
#include <vector>

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

// A picture, or without one a plate of its colour. Data: "picture" ("plates/panel"), "kind" (plain, sliced, tiled,
// filled; left out: sliced when the picture has a border), "fill" (0 to 1), "way" (horizontal, vertical, radial),
// "origin" (bottom, left, top, right), "clockwise", "radius" (rounded corners), "gradient" (["#top", "#bottom"]),
// "across" (the gradient runs from left to right), "preserveAspect", "cover" (keeps its shape too, but fills the
// rectangle and loses what reaches beyond), "pixelScale" (size of sliced corners and tiles), "alphaTouch"
// (touched only where the picture is more opaque than this).
class Image : public Graphic, public IPictured, public IFilled, public ILayoutElement {
 public:
  enum class Kind { Auto, Plain, Sliced, Tiled, Filled };
  Image();

  const PicturePtr& GetPicture() const { return picture; }
  void SetPicture(PicturePtr value);                    // nullptr: a plain plate
  void SetPictureName(std::string_view name) override;  // empty: a plate
  Kind GetKind() const;
  float GetFill() const override { return filling.amount; }
  void SetFill(float part) override { Change(filling.amount, Clamp01(part)); }
  float GetRadius() const { return radius; }
  void SetRadius(float value) { Change(radius, value); }
  void SetGradient(Color top, Color bottom, bool runsAcross = false);
  void SetPreserveAspect(bool on) { Change(preserveAspect, on); }

  void Paint(Painter& painter, Area area) override;
  bool Covers(Vec2 place) const override;
  SizeHint GetSizeHint(Axis axis) const override;
  Area PictureArea(Area area) const;  // where the picture stands in it

 private:
  void PaintIn(Painter& painter, Area area) const;
  PicturePtr picture;
  Kind kind = field("kind", Kind::Auto);
  Filling filling;
  float radius = field("radius", 0.0f), pixelScale = field("pixelScale", 1.0f), alphaTouch = field("alphaTouch", 0.0f);
  std::vector<Color> gradient = field("gradient");
  bool across = field("across", false), preserveAspect = field("preserveAspect", false), cover = field("cover", false);
};

constexpr EnumName<Image::Kind> imageKinds[] = {{Image::Kind::Auto, "auto"},
                                                {Image::Kind::Plain, "plain"},
                                                {Image::Kind::Sliced, "sliced"},
                                                {Image::Kind::Tiled, "tiled"},
                                                {Image::Kind::Filled, "filled"}};
constexpr std::span<const EnumName<Image::Kind>> NamesOf(Image::Kind) { return imageKinds; }

}  // namespace engine
