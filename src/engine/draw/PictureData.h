#pragma once
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Atlas.h"
#include "engine/draw/Effect.h"
#include "engine/draw/PictureReader.h"

namespace engine {

class TextLayout;

// A stretch of a texture: the texture coordinates of a picture's lower left and upper right corner.
struct TextureRegion {
  GLuint texture = 0;
  Vec2 low, high;
  Vec2 At(Vec2 place) const { return low + (high - low) * place; }
  friend bool operator==(const TextureRegion&, const TextureRegion&) = default;
};

TextureRegion RegionOf(const Atlas::Spot& spot);

// What was once worked out from a picture and is then drawn like any other: blurred, outlined, or at half its size.
struct Variant {
  Effect::Kind kind;
  Vec2 radius;  // pixels of the picture
  Atlas::SpotPtr spot;
  TextureRegion region;
  Vec2 margin;  // how far it reaches beyond the picture on each side, in parts of the picture's size
};

struct Picture::Data {
  std::string name;
  Vec2 size;
  Insets border;
  int columns = 1, rows = 1;  // of a sprite sheet
  bool missing = false;

  // Where the pixels come from: one of these.
  PictureReader::Source source;
  std::future<PictureReader::Result> coming;
  PictureReader::Begun begun;  // to read it
  Bitmap bitmap;
  bool premultiplied = false;  // the bitmap
  PicturePtr whole;
  Area part;

  bool loaded = false;
  Atlas::SpotPtr spot;
  TextureRegion region;
  Vec2 pixels;  // its size in the texture
  std::vector<Variant> variants;
  std::vector<PicturePtr> frames;
  int lastDrawn = 0;  // seconds
  static constexpr int shapeSide = 48;
  std::vector<uint8_t> shape;
  Area opaque{{0, 0}, {1, 1}};        // from 0 to 1 from the lower left corner
  std::shared_ptr<TextLayout> label;  // on its stand-in
};

// Takes a picture in when the frame has room for it, counted in pixels to read; one that was read beside the frames
// takes less of it. Otherwise it is read there now, or waits for the next frame. With `onlyRead` the frame itself reads
// none.
constexpr size_t roomOfFrame = 300'000;
bool TakeIn(const Picture& picture, size_t& room, bool onlyRead);

// Frees the pixels of pictures that weren't drawn for so many seconds, where they can be read again, and all copies.
void UnloadIdlePictures(int now, int seconds);
bool GatherPictures();  // those on pages that hold little move to others, so that whole pages become free
void DropPreloaded();   // what was read long ago and never drawn

}  // namespace engine
