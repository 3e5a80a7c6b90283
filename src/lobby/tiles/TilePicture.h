#pragma once
#include "engine/ui/Image.h"

namespace lobby {

// A picture that comes softly once its pixels are read, and never holds up a frame. It is read when it would first
// show.
class TilePicture : public Image {
 public:
  float fadeTime = field("fadeTime", 0.25f);
  Event<> Arrived;  // it begins to show

  void Paint(Painter& painter, Area area) override;

 private:
  Routine Arrive();
  PicturePtr shown;
  Routine arriving;
};

}  // namespace lobby
