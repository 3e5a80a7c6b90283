/*
 * Turns typed or pasted text into a plain sum with "." as its point, or into nothing. ReadSum
 * first cuts away a currency at either end, then lets Parts split the rest into groups of digits
 * and the signs between them. From the signs and the lengths of the groups it decides which sign
 * is the point and which ones separate thousands, and only then joins the digits.
 */
#include "shell/fields/ReadSum.h"

#include <algorithm>

#include "engine/base/Decimal.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "services/text/NumberFormatHelper.h"

namespace shell {
namespace {

constexpr size_t cents = 2, thousands = 3;  // digits

// The keys of point and comma write the letters while the keyboard is set to Russian.
bool IsPoint(char32_t c) { return std::u32string_view(U".,юбЮБ").find(c) != std::u32string_view::npos; }

// Any sign may stand for the point: left out, it would make "1500-50" a hundred times as much.
bool IsSign(char32_t c) {
  const bool isMoney = c == '$' || (c >= 0xA2 && c <= 0xA5) || (c >= 0x20A0 && c <= 0x20CF);
  return c >= ' ' && !IsDigit(c) && !isMoney;
}

// No words at all count as a currency too, so a bare number passes. One full stop at the end is
// dropped before the names are compared.
bool IsCurrency(std::u32string_view words) {
  std::string name = Trim(FromCodePoints(words));
  if (name.empty()) return true;
  if (name.ends_with('.')) name.pop_back();
  return std::ranges::any_of(Split(Term("CurrencyNames"), ", "),
                             [&](const auto& one) { return SameIgnoringCase(one, name); });
}

// "1", "500" and so on, with one sign between them.
struct Parts {
  std::vector<std::string> digits{""};
  std::u32string signs;

  bool Take(std::u32string_view text) {
    for (char32_t c : text)
      if (IsDigit(c)) {
        digits.back() += static_cast<char>(c);
      } else {
        // A sign may lead, as in ".5", but two in a row are refused. digits stays one longer than
        // signs: digits[i] stands before signs[i].
        if (!IsSign(c) || (digits.back().empty() && !signs.empty())) return false;
        signs += c;
        digits.emplace_back();
      }
    return true;
  }
  bool AreThousands(size_t count) const {
    // A leading zero rules out thousands: "0,500" is a half, not five hundred.
    bool isFirst = !digits[0].empty() && digits[0].size() <= thousands && digits[0][0] != '0';
    return isFirst && std::all_of(digits.begin() + 1, digits.begin() + static_cast<std::ptrdiff_t>(count),
                                  [](const std::string& one) { return one.size() == thousands; });
  }
};

}  // namespace

std::optional<std::string> ReadSum(std::string_view written, bool hasCents) {
  std::u32string text = ToCodePoints(Trim(PlainBlanks(written)));
  if (text.size() == 1 && IsPoint(text[0])) return hasCents ? "0." : "0";
  size_t first = std::min(text.find_first_of(U"0123456789"), text.size());
  const size_t last = text.find_last_of(U"0123456789");
  if (last == text.npos) return {};
  if (first > 0 && IsPoint(text[first - 1])) --first;  // ".5"
  std::u32string_view behind = std::u32string_view(text).substr(last + 1);
  const bool isOpen = behind.size() == 1 && IsSign(behind[0]) && !IsCurrency(behind);  // cents may follow
  if (!IsCurrency(std::u32string_view(text).substr(0, first)) || (!isOpen && !IsCurrency(behind))) return {};

  Parts parts;
  if (!parts.Take(std::u32string_view(text).substr(first, last + 1 - first))) return {};
  const auto& [digits, signs] = parts;
  const size_t count = signs.size();
  size_t point = count, wholes = digits.size();  // which sign is the point, and how many of the digits stand before it
  if (count > 0) {
    const std::string sign = FromCodePoints(signs.substr(0, 1));
    const bool separates = sign == " " || sign == NumberFormatHelper::Instance().CurrentCulture().groupSeparator;
    // "2,000.00" has two different signs, so the second is the point and gives "2000.00". In
    // "1500,50" the only sign can't separate thousands, since four digits stand before it, and
    // becomes the point.
    const size_t other = signs.find_first_not_of(signs[0]);
    if (other != signs.npos) point = other;
    else if (count == 1 && !(separates && parts.AreThousands(2))) point = 0;
    else if (!separates) return {};
  }
  if (point < count) wholes = point + 1;
  else if (count > 1 && digits.back().size() < thousands) --wholes;  // "2,000,5"
  if ((point < count && point + 1 != count) || (wholes > 1 && !parts.AreThousands(wholes))) return {};

  std::string sum;
  for (size_t i = 0; i < wholes; ++i) sum += digits[i];
  // "007" becomes "7", and of "000" one zero is left.
  sum.erase(0, std::min(sum.find_first_not_of('0'), sum.size() - !sum.empty()));
  if (sum.empty()) sum = "0";
  // Further digits are cut, not rounded: "1.9999" gives "1.99".
  if (hasCents && point < count) sum += '.' + digits[point + 1].substr(0, cents);
  else if (hasCents && isOpen && (signs.empty() || signs[0] != behind[0])) sum += '.';
  return Decimal::Parse(sum) ? std::optional(sum) : std::nullopt;
}

}  // namespace shell
