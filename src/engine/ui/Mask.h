#pragma once
#include <memory>
#include <tuple>

#include "engine/draw/Painter.h"
#include "engine/ui/Visual.h"

namespace engine {

class Image;

// Cuts what is drawn and touched below it. Graphics that are not maskable stick out.
class Mask : public Visual {
 public:
  Mask() : Visual(Role::Mask) {}
};

// To the rectangle of its object. "padding" lets more show (or less, below 0).
class RectMask : public Mask {
 public:
  Insets padding = field("padding");
  Area Clip() const;
};

// To the shape of the Image on its object, softly. Switched off together with that image, everything shows.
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
