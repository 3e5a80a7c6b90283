#pragma once
#include "engine/draw/PictureData.h"

namespace engine {

// Makes new pictures out of old ones on the graphics side. They are kept and then drawn like any other, so that a
// blurred symbol costs no more in each frame than a sharp one.
class PictureEffects {
 public:
  static PictureEffects& Instance();

  // Returns a picture with this effect, which is made when it is needed for the first time. `pixels` is how many pixels
  // of the screen the picture covers. Making it takes some of the frame's `room`.
  const Variant& Find(Picture::Data& data, Effect::Kind kind, Vec2 radius, Vec2 pixels, size_t& room);
  Variant BlurredScreen(const TextureRegion& screen, Vec2 pixels, Vec2 radius);

 private:
  PictureEffects();
  // With `endless`, the blurred picture keeps the hard edge of the original. Without it, the blur fades out beyond that
  // edge.
  Variant Blurred(const TextureRegion& from, Vec2 pixels, Vec2 radius, bool endless = false);
  Variant Outlined(const TextureRegion& from, Vec2 pixels, float width);
  Variant Halved(const TextureRegion& from, Vec2 pixels);
  struct Recipe {
    Vec2 step;             // between samples, in parts of the picture
    int samples = 0;       // on each side
    bool around = false;   // an outline
    bool endless = false;  // edge pixels go on beyond the edge
  };
  // Fills a spot with what lies between two places of a picture (0 to 1 is the picture itself).
  void Fill(const Atlas::Spot& spot, const TextureRegion& from, Vec2 low, Vec2 high, const Recipe& recipe);
  struct Program {
    GLuint id = 0;
    GLint place = -1, source = -1, step = -1, samples = -1, endless = -1;
  };
  Program soft, outline;
  GLuint array = 0;
};

}  // namespace engine
