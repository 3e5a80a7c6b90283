#pragma once
#include "engine/Rooms.h"

namespace engine {

// An enumeration that also appears as text has one table of values and names, found through its type:
//   constexpr EnumName<Country> countryNames[] = {{Country::Belarus, "Belarus"}, ...};
//   constexpr std::span<const EnumName<Country>> NamesOf(Country) { return countryNames; }
template <class E> struct EnumName {
  E value;
  std::string_view name;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { NamesOf(e); };

// The name, or the digits of a value that has none.
template <NamedEnum E> std::string NameOf(E value) {
  for (const auto& entry : NamesOf(value))
    if (entry.value == value) return std::string(entry.name);
  return std::to_string(static_cast<long long>(value));
}

// A name in its exact case, or a decimal number.
template <NamedEnum E> std::optional<E> ParseEnum(std::string_view text) {
  for (const auto& entry : NamesOf(E{}))
    if (entry.name == text) return entry.value;
  long long number = 0;
  auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || fault != std::errc() || end != text.data() + text.size()) return {};
  return static_cast<E>(number);
}

}  // namespace engine
