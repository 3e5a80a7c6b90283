#pragma once
#include <filesystem>
#include <string>

#include "engine/draw/Bitmap.h"

struct SDL_Window;

namespace engine {

// The window. With SDL_VIDEODRIVER=offscreen the same picture is drawn in software, without a window. There is one
// window in a process: a second Screen takes over the first one's.
class Screen {
 public:
  explicit Screen(int width = 1280, int height = 720, const std::string& title = "Marquell");
  ~Screen();
  Screen(const Screen&) = delete;

  Vec2 Size() const;             // pixels
  float PixelsPerPoint() const;  // touches and the mouse come in points
  void Resize(int width, int height);
  void Present();                                // shows what was drawn
  void AwaitInput(uint32_t milliseconds) const;  // at most so long
  Bitmap Read();                                 // what was drawn since the last Present
  bool Save(const std::filesystem::path& file) { return Read().Save(file); }
  SDL_Window* Window() const;
};

}  // namespace engine
