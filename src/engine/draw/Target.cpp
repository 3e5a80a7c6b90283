/*
 * Wraps a fresh texture as a picture that counts as loaded, with a framebuffer that draws into the
 * same texture.
 */
#include "engine/draw/Target.h"

#include "engine/draw/PictureData.h"

namespace engine {

Target::Target(int width, int height, float unitsPerPixel) {
  auto data = std::make_unique<Picture::Data>();
  data->name = "target";
  // Sides are kept from 1 to 8192; at 0.5 units per pixel, 200 pixels measure 100 units.
  data->pixels = {static_cast<float>(std::clamp(width, 1, 8192)), static_cast<float>(std::clamp(height, 1, 8192))};
  data->size = data->pixels * unitsPerPixel;
  auto spot = std::make_shared<Atlas::Spot>();
  spot->texture = std::make_shared<Texture>(static_cast<int>(data->pixels.x), static_cast<int>(data->pixels.y));
  data->region = {spot->texture->id, {0, 0}, {1, 1}};
  data->loaded = true;
  buffer = MakeBuffer(*spot->texture);
  // A new texture's content is undefined, so it starts out transparent.
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  data->spot = std::move(spot);
  picture = std::make_shared<const Picture>(std::move(data));
}

// The texture belongs to the picture and lives on while someone holds that.
Target::~Target() { glDeleteFramebuffers(1, &buffer); }

Vec2 Target::Size() const { return picture->Inside().pixels; }
PicturePtr Target::AsPicture() const { return picture; }
Bitmap Target::Read() const { return ReadPixels(buffer, static_cast<int>(Size().x), static_cast<int>(Size().y)); }

}  // namespace engine
