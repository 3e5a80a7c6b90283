/*
 * Works on UTF-8 by code points, not bytes, and on lists of text parts. The functions that count,
 * cut or convert walk the text with First, which steps over a broken byte as one character, so
 * damaged input can't stop them. Split, Join and Replace compare plain bytes.
 */
#include "engine/base/Text.h"

#include <utf8proc.h>

#include <charconv>
#include <system_error>
#include <utility>

namespace engine {
namespace {

// The code point at the start of the text and its bytes; -1 and one byte when broken.
std::pair<utf8proc_int32_t, size_t> First(std::string_view text) {
  // The text must not be empty: the answer would still be one byte, and removing that would run
  // past the end.
  utf8proc_int32_t point = -1;
  auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                 static_cast<utf8proc_ssize_t>(text.size()), &point);
  return length > 0 ? std::pair(point, static_cast<size_t>(length)) : std::pair(-1, size_t{1});
}

void Append(std::string& out, utf8proc_int32_t point) {
  utf8proc_uint8_t bytes[4];
  auto length = utf8proc_encode_char(point, bytes);
  out.append(reinterpret_cast<const char*>(bytes), static_cast<size_t>(length));
}

template <class F> std::string Mapped(std::string_view text, F map) {
  std::string out;
  // Only a first guess, as a mapped letter may take more or fewer bytes. Each code point becomes
  // exactly one other.
  out.reserve(text.size());
  while (!text.empty()) {
    auto [point, length] = First(text);
    // A broken byte is copied unchanged rather than replaced.
    if (point < 0) out += text.front();
    else Append(out, map(point));
    text.remove_prefix(length);
  }
  return out;
}

// ASCII blanks only; others, such as the no-break space, survive Trim.
bool IsBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

}  // namespace

// An accent that is a code point of its own counts as well, so one visible letter may count as
// two.
size_t TextLength(std::string_view text) {
  size_t count = 0;
  for (; !text.empty(); ++count) text.remove_prefix(First(text).second);
  return count;
}

std::string Substring(std::string_view text, size_t from, size_t count) {
  for (; from > 0 && !text.empty(); --from) text.remove_prefix(First(text).second);
  std::string_view rest = text;
  for (; count > 0 && !rest.empty(); --count) rest.remove_prefix(First(rest).second);
  // What `rest` has moved past is the wanted part: for "héllo" from 1 with count 2, "éllo" has 5
  // bytes and the rest "lo" has 2, which leaves the 3 bytes of "él". Beyond the end the result is
  // shorter or empty.
  return std::string(text.substr(0, text.size() - rest.size()));
}

std::vector<std::string> Characters(std::string_view text) {
  std::vector<std::string> characters;
  while (!text.empty()) {
    size_t length = First(text).second;
    characters.emplace_back(text.substr(0, length));
    text.remove_prefix(length);
  }
  return characters;
}

std::u32string ToCodePoints(std::string_view text) {
  std::u32string points;
  while (!text.empty()) {
    auto [point, length] = First(text);
    // Each broken byte becomes its own replacement character, so going back with FromCodePoints
    // doesn't restore it.
    points += point < 0 ? U'\uFFFD' : static_cast<char32_t>(point);
    text.remove_prefix(length);
  }
  return points;
}

std::string FromCodePoints(std::u32string_view points) {
  std::string text;
  for (char32_t point : points)
    Append(text, utf8proc_codepoint_valid(static_cast<utf8proc_int32_t>(point)) ? static_cast<utf8proc_int32_t>(point)
                                                                                : 0xFFFD);
  return text;
}

std::string Upper(std::string_view text) { return Mapped(text, utf8proc_toupper); }
std::string Lower(std::string_view text) { return Mapped(text, utf8proc_tolower); }
bool SameIgnoringCase(std::string_view a, std::string_view b) { return a == b || Lower(a) == Lower(b); }

std::string Trim(std::string_view text) {
  while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
  while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
  return std::string(text);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> parts;
  // An empty separator would be found at 0 forever, so it leaves the text whole. There is always
  // one part more than separators: "a,,b" gives "a", "" and "b", and an empty text gives one empty
  // part.
  for (size_t at; !separator.empty() && (at = text.find(separator)) != text.npos;
       text.remove_prefix(at + separator.size()))
    parts.emplace_back(text.substr(0, at));
  parts.emplace_back(text);
  return parts;
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
  std::string text;
  for (const std::string& part : parts) {
    // Compares addresses, not contents, so a later part equal to the first still gets its
    // separator.
    if (&part != parts.data()) text += separator;
    text += part;
  }
  return text;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
  // What is put in isn't searched again, so replacing "a" by "aa" ends. An empty `what` changes
  // nothing.
  return Join(Split(text, what), with);
}

std::optional<long long> ParseWhole(std::string_view text) {
  std::string digits = Trim(text);
  std::string_view rest = digits;
  // from_chars knows a minus but no plus. "+-5" keeps its plus and is therefore refused.
  if (rest.starts_with('+') && !rest.starts_with("+-")) rest.remove_prefix(1);
  long long number = 0;
  auto [end, fault] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
  // The whole text must be the number: "12a" stops early and gives none, as does one too large for
  // long long.
  if (rest.empty() || fault != std::errc() || end != rest.data() + rest.size()) return {};
  return number;
}

}  // namespace engine
