/*
 * Encodes a text into modules and paints them into the picture of an Image. GenerateQrCode does
 * the encoding and calls the virtual Draw, so the styled class differs just in its painting. The
 * text is kept for OnTheme, which paints it again in the colours of the new theme, until
 * ResetQrCode clears it. The styled Draw asks Darkness how dark the middle of a pixel is, and
 * mixes ink and background by that.
 */
#include "shell/widgets/QrCodeGenerator.h"

#include <qrencode.h>

namespace shell {
namespace {

const Component::Known<QrCodeGenerator> plain;
const Component::Known<CustomQrCodeGenerator> styled;

// How much of a pixel lies inside an edge this far away, in modules; `soft` is half the width of the edge.
float Inside(float distance, float soft) { return Clamp01((distance + soft) / (2 * soft)); }

}  // namespace

void QrCodeGenerator::GenerateQrCode(const std::string& text) {
  shown = text;
  Image* target = image ? image.Get() : Get<Image>();
  if (!target) return;
  // Version 0 lets the library pick the smallest size that fits the text.
  std::unique_ptr<QRcode, decltype(&QRcode_free)> code(QRcode_encodeString8bit(text.c_str(), 0, QR_ECLEVEL_M),
                                                       &QRcode_free);
  target->SetEnabled(code != nullptr);  // nothing, or more than a code can hold
  if (!code) return;
  Modules modules{code->width, {}};
  // The lowest bit says dark or light; the others describe the module's role.
  for (int i = 0; i < code->width * code->width; ++i) modules.dark.push_back(code->data[i] & 1);
  target->SetPicture(Picture::FromBitmap("qr code", Draw(modules)));
}

void QrCodeGenerator::ResetQrCode() {
  shown.clear();
  if (Image* target = image ? image.Get() : Get<Image>()) target->SetEnabled(false);
}

void QrCodeGenerator::OnTheme() {
  if (!shown.empty()) GenerateQrCode(shown);
}

Bitmap QrCodeGenerator::Draw(const Modules& modules) const {
  constexpr int pixels = 8;
  // 21 modules with a margin of 2 give (21 + 2 * 2) * 8 = 200 pixels.
  int side = (modules.side + 2 * margin) * pixels;
  Bitmap bitmap(side, side, backgroundColor);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x)
      if (modules.At(x / pixels - margin, y / pixels - margin)) bitmap.Set(x, y, color);
  return bitmap;
}

// ---- in the casino's hand

float CustomQrCodeGenerator::Darkness(const Modules& modules, float x, float y) const {
  const float soft = 0.6f / static_cast<float>(pixelsPerModule);
  int column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
  // Places in the margin beside a marker come here too, and the shapes fade to 0 there.
  if (modules.IsMarker(column, row)) {  // a round frame with a round heart
    float left = column < 7 ? 0 : static_cast<float>(modules.side - 7),
          top = row < 7 ? 0 : static_cast<float>(modules.side - 7);
    float dx = std::abs(x - left - 3.5f), dy = std::abs(y - top - 3.5f);
    auto within = [&](float half, float radius) {
      Vec2 beyond{std::max(0.0f, dx - half + radius), std::max(0.0f, dy - half + radius)};
      return Inside(radius - std::hypot(beyond.x, beyond.y), soft) *
             (dx < half + soft && dy < half + soft ? 1.0f : 0.0f);
    };
    // A frame 7 modules wide less a hole of 5, with a heart of 3.
    return std::max(within(3.5f, 2) - within(2.5f, 1.2f), within(1.5f, 0.9f));
  }
  // Which neighbours touch this quarter of the module: beside it, above or below, and diagonally?
  float u = x - static_cast<float>(column) - 0.5f, v = y - static_cast<float>(row) - 0.5f;
  int toX = u < 0 ? -1 : 1, toY = v < 0 ? -1 : 1;
  auto dark = [&](int dx, int dy) {
    return !modules.IsMarker(column + dx, row + dy) && modules.At(column + dx, row + dy);
  };
  bool beside = dark(toX, 0), above = dark(0, toY);
  // A quarter that touches a dark neighbour is filled to its edges; without one it is part of a
  // circle.
  if (dark(0, 0)) return beside || above ? 1 : Inside(0.5f - std::hypot(u, v), soft);
  // A light corner between three dark modules is filled in a curve.
  if (!beside || !above || !dark(toX, toY)) return 0;
  return Inside(std::hypot(u, v) - 0.5f, soft);
}

Bitmap CustomQrCodeGenerator::Draw(const Modules& modules) const {
  bool isNight = IsNight();
  Color from = isNight ? nightColorA : dayColorA, to = isNight ? nightColorB : dayColorB;
  int side = (modules.side + 2 * margin) * pixelsPerModule;
  Bitmap bitmap(side, side, backgroundColor);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      auto place = [&](int pixel) {
        // From the middle of a pixel to modules: with 10 pixels and a margin of 2, pixel 20 is at
        // 0.05.
        return (static_cast<float>(pixel) + 0.5f) / static_cast<float>(pixelsPerModule) - static_cast<float>(margin);
      };
      float part = Darkness(modules, place(x), place(y));
      if (part <= 0) continue;
      // Runs from 0 at the first pixel to 1 at the opposite corner.
      Color ink = Lerp(from, to, static_cast<float>(x + y) / static_cast<float>(2 * side - 2));
      bitmap.Set(x, y, Lerp(backgroundColor, ink, part));
    }
  return bitmap;
}

}  // namespace shell
