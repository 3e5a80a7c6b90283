#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/Layers.h"

namespace engine {

// Texts are UTF-8. Lengths and places count code points; a broken byte counts as one and is kept as it is.
size_t TextLength(std::string_view text);
std::string Substring(std::string_view text, size_t from, size_t count = std::string_view::npos);
std::vector<std::string> Characters(std::string_view text);
std::u32string ToCodePoints(std::string_view text);  // a broken byte becomes U+FFFD
std::string FromCodePoints(std::u32string_view points);

// Of every alphabet, whatever the phone's language.
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
bool SameIgnoringCase(std::string_view a, std::string_view b);

std::string Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, std::string_view separator);  // "a,,b" has an empty middle
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// Of the plain alphabet, as addresses and codes have them.
constexpr bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
constexpr bool IsLatin(char32_t c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// The whole text as a number, blanks around it allowed.
std::optional<long long> ParseWhole(std::string_view text);

}  // namespace engine
