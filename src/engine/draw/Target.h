#pragma once
#include "engine/draw/Picture.h"

namespace engine {

// A picture to draw on, off the screen. Painter::Begin(target) draws on it, its picture is drawn like any other and
// keeps showing what is drawn later.
class Target {
 public:
  Target(int width, int height, float unitsPerPixel = 0.5f);
  ~Target();
  Target(const Target&) = delete;

  Vec2 Size() const;  // pixels
  PicturePtr AsPicture() const;
  Bitmap Read() const;
  unsigned Buffer() const { return buffer; }

 private:
  PicturePtr picture;
  unsigned buffer = 0;
};

}  // namespace engine
