#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// Pixels in memory: four bytes each (red, green, blue, alpha; not premultiplied), the top row first.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  Bitmap() = default;
  Bitmap(int width, int height, Color color = {0, 0, 0, 0});
  bool IsEmpty() const { return width <= 0 || height <= 0; }
  uint8_t* At(int x, int y) { return &pixels[(static_cast<size_t>(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &pixels[(static_cast<size_t>(y) * width + x) * 4]; }
  Color ColorAt(int x, int y) const;
  void Set(int x, int y, Color color);

  // PNG or JPEG. A file that is broken, of another kind or larger than the limit gives no value, and `error` says why.
  static std::optional<Bitmap> Decode(std::string_view bytes, std::string* error = nullptr, int maxSide = 8192);
  static std::optional<Vec2> SizeOf(std::string_view bytes);  // in pixels, from the header alone
  std::string EncodePng() const;
  std::string EncodeJpeg(int quality = 65) const;
  bool Save(const std::filesystem::path& file) const;  // as PNG

  Bitmap Resampled(int newWidth, int newHeight) const;
  Bitmap Halved() const;  // of premultiplied pixels; quick
  Bitmap Part(int x, int y, int partWidth, int partHeight) const;
};

}  // namespace engine
