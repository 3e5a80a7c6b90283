#pragma once
#include <array>
#include <span>
#include <string>
#include <variant>

#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"

namespace engine {

// One value for a text with places, with its own way of following a pattern.
class FormatValue {
 public:
  FormatValue(const char* text) : value(std::string(text)) {}
  FormatValue(std::string_view text) : value(std::string(text)) {}
  FormatValue(std::string text) : value(std::move(text)) {}
  FormatValue(bool truth) : value(std::string(truth ? "True" : "False")) {}
  template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>)
  FormatValue(T number) : value(Decimal(static_cast<long long>(number))) {}
  FormatValue(float number) : value(Decimal(number)) {}
  FormatValue(double number) : value(Decimal(number)) {}
  FormatValue(Decimal number) : value(number) {}
  FormatValue(DateTime date) : value(date) {}
  FormatValue(TimeSpan span) : value(span) {}
  template <NamedEnum E> FormatValue(E name) : value(NameOf(name)) {}

  std::string Text(std::string_view pattern) const;

 private:
  std::variant<std::string, Decimal, DateTime, TimeSpan> value;
};

// Fills the places of a text that is only known at run time: "{0}", "{1:00}", "{0:F1}", "{0:hh\:mm}"; "{{" is a brace.
// Translators write such texts, so nothing in them can fail: a place without a value stays as written and is logged.
std::string FormatList(std::string_view text, std::span<const FormatValue> values);

template <class... Args> std::string Format(std::string_view text, const Args&... args) {
  if constexpr (sizeof...(Args) == 0) return FormatList(text, {});
  else return FormatList(text, std::array<FormatValue, sizeof...(Args)>{FormatValue(args)...});
}

}  // namespace engine
