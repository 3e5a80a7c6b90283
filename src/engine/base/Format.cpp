/*
 * Fills numbered places such as "{0}" or "{1:HH:mm}" in a text with values, each written according
 * to its type and optional pattern. Strings ignore the pattern, while dates and time spans have a
 * default for an empty one.
 */
#include "engine/base/Format.h"

#include <charconv>
#include <system_error>

#include "engine/base/Log.h"

namespace engine {

std::string FormatValue::Text(std::string_view pattern) const {
  if (auto* text = std::get_if<std::string>(&value)) return *text;
  if (auto* number = std::get_if<Decimal>(&value)) return NumberText(*number, pattern);
  if (auto* date = std::get_if<DateTime>(&value)) return date->Text(pattern.empty() ? "dd.MM.yyyy HH:mm:ss" : pattern);
  return std::get<TimeSpan>(value).Text(pattern.empty() ? "hh\\:mm\\:ss" : pattern);
}

std::string FormatList(std::string_view text, std::span<const FormatValue> values) {
  std::string out;
  bool unfilled = false;
  for (size_t i = 0; i < text.size();) {
    char c = text[i];
    // A doubled brace stands for a single one and has to be handled before a place is looked for.
    if ((c == '{' || c == '}') && i + 1 < text.size() && text[i + 1] == c) {
      out += c;
      i += 2;
      continue;
    }
    size_t end = c == '{' ? text.find('}', i) : text.npos;
    if (end == text.npos) {
      out += c;
      ++i;
      continue;
    }
    std::string_view place = text.substr(i + 1, end - i - 1);
    // Only the first colon separates, so "1:HH:mm" is index 1 with the pattern "HH:mm".
    size_t index = 0, colon = std::min(place.find(':'), place.size());
    auto [stop, fault] = std::from_chars(place.data(), place.data() + colon, index);
    bool known = fault == std::errc() && stop == place.data() + colon && index < values.size();
    unfilled |= !known;
    // A place with a bad or too high index stays in the result as written.
    out += known ? values[index].Text(place.substr(std::min(colon + 1, place.size())))
                 : std::string(text.substr(i, end + 1 - i));
    i = end + 1;
  }
  if (unfilled) MQLogger::LogWarning("No value for a place in \"" + std::string(text) + "\"");
  return out;
}

}  // namespace engine
