/*
 * Writes and reads numbers the way a language does. A pattern is first spelled out, then taken
 * apart into digit places, a point and literal words; the rounded number's digits are dealt out to
 * these places with the culture's separators. Reading goes the other way and reduces the text to
 * the plain form that Decimal parses. The cultures come from an asset that is loaded at the first
 * search and kept.
 */
#include "engine/base/Culture.h"

#include <charconv>
#include <cstdlib>

#include "engine/base/Text.h"

namespace engine {
namespace {

struct CultureTable {
  std::vector<Culture> cultures = field("cultures");
};

std::string DeviceTag() {
  for (const char* name : {"LC_ALL", "LC_NUMERIC", "LANG"})
    if (const char* value = std::getenv(name); value && *value) {
      // "ru_RU.UTF-8" becomes "ru-RU".
      std::string_view locale = value;
      return Replace(locale.substr(0, locale.find_first_of(".@")), "_", "-");
    }
  return {};
}

// A pattern, taken apart once.
struct Shape {
  struct Piece {
    enum Kind { Digit, Point, Words } kind;
    std::string words;
  };
  std::vector<Piece> pieces;
  // "#,##0.0#" gives 4 whole digits, at least 1 of them shown, and 1 to 2 digits behind the point.
  size_t wholeDigits = 0, leastWhole = 0, leastBehind = 0, mostBehind = 0;
  bool grouped = false;

  explicit Shape(std::string_view pattern) {
    bool point = false;
    for (size_t i = 0; i < pattern.size(); ++i) {
      char c = pattern[i];
      if (c == '0' || c == '#') {
        pieces.push_back({Piece::Digit, {}});
        if (point) {
          ++mostBehind;
          if (c == '0') leastBehind = mostBehind;
        } else {
          ++wholeDigits;
          // From the first zero on, a hash in the whole part counts as a digit that must be shown
          // too.
          if (c == '0' || leastWhole > 0) ++leastWhole;
        }
      } else if (c == '.' && !point) {
        point = true;
        pieces.push_back({Piece::Point, {}});
      } else if (c == ',') {
        grouped |= wholeDigits > 0 && !point;
      } else if (c == '\\' && i + 1 < pattern.size()) {
        Say(pattern.substr(++i, 1));
      } else if (c == '\'' && pattern.find('\'', i + 1) != pattern.npos) {
        // An apostrophe without a partner doesn't get here; it stands for itself.
        size_t end = pattern.find('\'', i + 1);
        Say(pattern.substr(i + 1, end - i - 1));
        i = end;
      } else {
        Say(pattern.substr(i, 1));
      }
    }
  }

  void Say(std::string_view words) {
    if (pieces.empty() || pieces.back().kind != Piece::Words) pieces.push_back({Piece::Words, {}});
    pieces.back().words += words;
  }
};

// "N2" and its like, written out.
std::string LongPattern(std::string_view pattern) {
  if (pattern.empty() || pattern == "G") return "0." + std::string(Decimal::mostPlaces, '#');
  if (std::string_view("NFD").find(pattern[0]) == std::string_view::npos) return std::string(pattern);
  // The count stays as it is when no number follows: "N" means "N2", and "D" means "D1".
  size_t count = pattern[0] == 'D' ? 1 : 2;
  auto [end, fault] = std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), count);
  // Something else follows the letter, so this is a written-out pattern that happens to begin with
  // it.
  if (end != pattern.data() + pattern.size() || count > 99) return std::string(pattern);
  if (pattern[0] == 'D') return std::string(std::max<size_t>(count, 1), '0');
  return (pattern[0] == 'N' ? "#,##0" : "0") + (count > 0 ? "." + std::string(count, '0') : "");
}

// Whether a group separator stands in front of the last `right` digits.
bool EndsGroup(size_t right, const std::vector<int>& sizes) {
  if (right == 0) return false;
  if (sizes.empty()) return right % 3 == 0;
  // Takes groups off from the point outwards. With sizes 3 and 2, 5 digits to the right end a
  // group (5 - 3 - 2 = 0), but 4 don't. A size of zero ends the grouping.
  for (size_t i = 0;; i = std::min(i + 1, sizes.size() - 1)) {
    auto size = static_cast<size_t>(std::max(sizes[i], 0));
    if (size == 0 || right < size) return false;
    if ((right -= size) == 0) return true;
  }
}

}  // namespace

const Culture& Culture::Invariant() {
  static const Culture invariant = Default<Culture>();
  return invariant;
}

const Culture& Culture::Device() {
  static const Culture& device = Find(DeviceTag());
  return device;
}

const Culture& Culture::Find(std::string_view tag) {
  static const std::vector<Culture> cultures = [] {
    auto table = LoadAsset<CultureTable>("config/cultures");
    return table ? table->cultures : std::vector<Culture>();
  }();
  for (const Culture& culture : cultures)
    if (SameIgnoringCase(culture.tag, tag)) return culture;
  // The hyphen keeps a short language code from matching a longer one. Among several rows of a
  // language the first in the table wins.
  std::string language = Split(tag, "-").front() + "-";
  for (const Culture& culture : cultures)
    if (language.size() > 1 && SameIgnoringCase(culture.tag.substr(0, language.size()), language)) return culture;
  return Invariant();
}

std::optional<Decimal> Culture::ParseNumber(std::string_view text) const {
  std::string number = Trim(text);
  if (!negativeSign.empty() && number.starts_with(negativeSign)) number = "-" + number.substr(negativeSign.size());
  size_t point = number.find(decimalSeparator);
  // Separators go from the whole part only. With a comma as the point and dots as groups,
  // "1.234,5" becomes "1234.5".
  std::string whole = Replace(number.substr(0, point), groupSeparator, "");
  if (groupSeparator == "\u00A0" || groupSeparator == "\u202F") {
    whole = Replace(whole, " ", "");                               // what a keyboard types in its place
    if (decimalSeparator != ",") whole = Replace(whole, ",", "");  // what servers write
  }
  return Decimal::Parse(point == number.npos ? whole : whole + "." + number.substr(point + decimalSeparator.size()));
}

std::string NumberText(const Decimal& value, std::string_view pattern, const Culture& culture) {
  Shape shape(LongPattern(pattern));
  // Rounding comes before the digits are split, so that a carry reaches the whole part: 9.99
  // through "0.#" gives "10".
  Decimal rounded = value.Rounded(static_cast<int>(shape.mostBehind));
  std::string digits = (rounded.IsNegative() ? -rounded : rounded).Text();
  size_t point = std::min(digits.find('.'), digits.size());
  std::string whole = digits.substr(0, point), behind = digits.substr(std::min(point + 1, digits.size()));
  // A lone zero is shown only if the pattern asks for it: 0.5 is ".5" through "#.##" and "0.5"
  // through "0.##".
  if (whole == "0") whole.clear();
  if (whole.size() < shape.leastWhole) whole.insert(0, shape.leastWhole - whole.size(), '0');
  while (behind.size() > shape.leastBehind && behind.ends_with('0')) behind.pop_back();
  if (behind.size() < shape.leastBehind) behind.append(shape.leastBehind - behind.size(), '0');

  std::string text = rounded.IsNegative() ? culture.negativeSign : "";
  size_t placesLeft = shape.wholeDigits, wholeLeft = whole.size(), behindDone = 0;
  for (const auto& piece : shape.pieces) {
    if (piece.kind == Shape::Piece::Words) {
      text += piece.words;
    } else if (piece.kind == Shape::Piece::Point) {
      // No digits behind, no point: 3 through "0.#" is "3".
      if (!behind.empty()) text += culture.decimalSeparator;
      placesLeft = 0;
    } else if (placesLeft > 0) {
      // The first place takes every digit that has no place of its own.
      for (--placesLeft; wholeLeft > placesLeft; --wholeLeft) {
        // 1234567 through "#,##0" has 7 digits for 4 places, so the first place writes "1,234,"
        // and the other three write "567". A number with fewer digits than places leaves the first
        // ones empty.
        text += whole[whole.size() - wholeLeft];
        if (shape.grouped && EndsGroup(wholeLeft - 1, culture.groupSizes)) text += culture.groupSeparator;
      }
    } else if (behindDone < behind.size()) {
      text += behind[behindDone++];
    }
  }
  return text;
}

}  // namespace engine
