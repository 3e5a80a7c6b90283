#pragma once
#include <optional>
#include <span>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/Layers.h"

// An enumeration whose texts are its own names is written once:
//   NAMED_ENUM(Country, Belarus = 0, Nigeria = 1)
#define NAMED_ENUM(Type, ...)                                            \
  enum class Type : int { __VA_ARGS__ };                                 \
  inline std::span<const engine::EnumName<Type>> NamesOf(Type) {         \
    static const auto names = engine::ReadEnumNames<Type>(#__VA_ARGS__); \
    return names;                                                        \
  }

namespace engine {

// One with other texts has a table of values and names, found through its type:
//   constexpr EnumName<Sex> sexNames[] = {{Sex::Man, "M"}, {Sex::Woman, "W"}};
//   constexpr std::span<const EnumName<Sex>> NamesOf(Sex) { return sexNames; }
template <class E> struct EnumName {
  E value;
  std::string_view name;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { NamesOf(e); };

// "A = 1, B" as it stands between the braces of an enumeration.
std::vector<std::pair<int, std::string_view>> SplitEnum(std::string_view members);

template <class E> std::vector<EnumName<E>> ReadEnumNames(std::string_view members) {
  std::vector<EnumName<E>> names;
  for (auto [value, name] : SplitEnum(members)) names.push_back({static_cast<E>(value), name});
  return names;
}

// Both ways through a table of names; where two values or names are equal, the first counts.
struct EnumIndex {
  std::unordered_map<long long, std::string_view> names;
  std::unordered_map<std::string_view, long long> values;

  template <class E> static const EnumIndex& Of() {
    static const EnumIndex index = [] {
      EnumIndex made;
      for (const auto& [value, name] : NamesOf(E{})) {
        made.names.try_emplace(static_cast<long long>(value), name);
        made.values.try_emplace(name, static_cast<long long>(value));
      }
      return made;
    }();
    return index;
  }
  std::string Name(long long value) const;
  std::optional<long long> Value(std::string_view text) const;
};

// The name, or the digits of a value that has none.
template <NamedEnum E> std::string NameOf(E value) { return EnumIndex::Of<E>().Name(static_cast<long long>(value)); }

// A name in its exact case, or a decimal number.
template <NamedEnum E> std::optional<E> ParseEnum(std::string_view text) {
  auto value = EnumIndex::Of<E>().Value(text);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

}  // namespace engine
