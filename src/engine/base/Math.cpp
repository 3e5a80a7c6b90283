/*
 * Turns colours into text and back, and makes them from hue, saturation and value. Text() writes
 * eight digits, which Parse reads back to within the rounding to bytes.
 */
#include "engine/base/Math.h"

#include <fmt/format.h>

#include <charconv>
#include <cstdint>
#include <system_error>

namespace engine {

Color Color::Parse(std::string_view text, Color fallback) {
  if (text.starts_with('#')) text.remove_prefix(1);
  std::string digits(text);
  // Shorter forms grow to eight digits, so "#F80" is read as FF8800FF.
  if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
  if (digits.size() == 6) digits += "FF";
  uint32_t value = 0;
  auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
  // The end is checked too, since from_chars stops quietly at the first character that is no hex
  // digit.
  if (digits.size() != 8 || fault != std::errc() || end != digits.data() + 8) return fallback;
  auto part = [&](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

Color Color::Parse(std::string_view text) { return Parse(text, {}); }

Color Color::FromHsv(float hue, float saturation, float value) {
  // Only the fraction of the hue counts, so 1.25 is the same as 0.25. A hue of 1/3 gives sector 2,
  // where at full saturation red and blue fall to 0 and green keeps `value`.
  float sector = (hue - std::floor(hue)) * 6;
  auto part = [&](float n) {
    float k = std::fmod(n + sector, 6.0f);
    return value - value * saturation * std::max(0.0f, std::min({k, 4 - k, 1.0f}));
  };
  return {part(5), part(3), part(1), 1};
}

std::string Color::Text() const {
  auto byte = [](float part) { return static_cast<int>(std::lround(Clamp01(part) * 255)); };
  return fmt::format("#{:02X}{:02X}{:02X}{:02X}", byte(r), byte(g), byte(b), byte(a));
}

}  // namespace engine
