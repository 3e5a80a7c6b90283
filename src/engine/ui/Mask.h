#pragma once
#include <memory>
#include <tuple>

#include "engine/draw/Painter.h"
#include "engine/ui/Visual.h"

namespace engine {

class Image;

// Cuts off everything below its object that is outside of a shape, for drawing and for touches. Only graphics that
// aren't maskable are seen outside.
class Mask : public Visual {
 public:
  Mask() : Visual(Role::Mask) {}
};

// Cuts to the rectangle of its object. A positive "padding" makes this area larger, a negative one smaller.
class RectMask : public Mask {
 public:
  Insets padding = field("padding");
  Area Clip() const;
};

// Cuts to the shape of the Image on its object, with soft edges. If this image is switched off, nothing is cut.
class PictureMask : public Mask {
 public:
  bool showPicture = field("showPicture", false);  // the image itself shows too
  bool inverted = field("inverted", false);
  Image* Shape() const;  // nullptr while switched off

  // The shape as one picture for an area, also of rounded, sliced and filled images. nullptr: the rectangle itself.
  PicturePtr Cut(Painter& painter, Area area, float pixelsPerUnit);

 private:
  std::shared_ptr<Target> drawn;
  std::tuple<PicturePtr, int, float, float, Vec2> drawnAs;
};

}  // namespace engine
