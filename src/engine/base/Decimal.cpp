/*
 * Keeps decimal amounts as a 128-bit whole number and a count of places, which stays between 0 and
 * 28. Text and doubles both come in through `Parse`, a double by way of its leading significant
 * digits. `Rounded`, `DividedBy` and `*` share `Divide`, so a rounding mode means the same in
 * each. Sums, products and quotients that outgrow 128 bits fall back on doubles, which keep 15
 * significant digits.
 */
#include "engine/base/Decimal.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <system_error>

namespace engine {
namespace {

using Whole = __int128;
// The highest power of ten that fits a signed 128-bit number; an index into `powers` must not pass
// it.
constexpr int mostDigits = 38;

constexpr auto powers = [] {
  std::array<Whole, mostDigits + 1> table{1};
  for (size_t i = 1; i < table.size(); ++i) table[i] = table[i - 1] * 10;
  return table;
}();

// The quotient, rounded by what the division leaves.
Whole Divide(Whole number, Whole by, Rounding how) {
  Whole quotient = number / by, rest = number % by;
  if (rest == 0) return quotient;
  bool negative = (number < 0) != (by < 0);
  Whole size = rest < 0 ? -rest : rest, whole = by < 0 ? -by : by;
  bool up = false;  // away from zero
  switch (how) {
    case Rounding::HalfAway:
      // Compares the rest with what is missing to the next whole number, since doubling the rest
      // could overflow. For 2345 by 10 both are 5, so 234 becomes 235.
      up = size >= whole - size;
      break;
    case Rounding::HalfEven:
      up = size > whole - size || (size == whole - size && quotient % 2 != 0);
      break;
    case Rounding::Truncate:
      break;
    case Rounding::Floor:
      up = negative;
      break;
    case Rounding::Ceiling:
      up = !negative;
      break;
  }
  // Division cuts toward zero, so a correction is one step away from it: -7 by 2 gives -3, which
  // `Floor` turns into -4.
  return up ? quotient + (negative ? -1 : 1) : quotient;
}

std::string DigitsOf(Whole number) {
  std::string text;
  for (Whole rest = number < 0 ? -number : number; rest != 0; rest /= 10) text += static_cast<char>('0' + rest % 10);
  std::reverse(text.begin(), text.end());
  return text;
}

// Cuts "e-7" off the end of a number. False when it is no exponent that makes sense.
bool TakeExponent(std::string_view& text, int& exponent) {
  size_t mark = text.find_first_of("eE");
  if (mark == text.npos) return true;
  std::string_view power = text.substr(mark + 1);
  if (power.starts_with('+')) power.remove_prefix(1);
  auto [end, fault] = std::from_chars(power.data(), power.data() + power.size(), exponent);
  text = text.substr(0, mark);
  return !power.empty() && fault == std::errc() && end == power.data() + power.size() && std::abs(exponent) <= 400;
}

}  // namespace

Decimal::Decimal(double value) : Decimal(FromSignificant(value, 15)) {}
Decimal::Decimal(float value) : Decimal(FromSignificant(value, 7)) {}

Decimal Decimal::FromSignificant(double value, int count) {
  // Comes before the clamp, which would let NaN through; infinities end up at its limits.
  if (std::isnan(value)) return {};
  value = std::clamp(value, -9e36, 9e36);  // beyond this no amount makes sense, and the digits still fit
  char buffer[64];
  auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific, count - 1).ptr;
  return Parse({buffer, end}).value_or(Decimal()).Trimmed();
}

std::optional<Decimal> Decimal::Parse(std::string_view text) {
  bool negative = text.starts_with('-');
  if (negative || text.starts_with('+')) text.remove_prefix(1);

  int exponent = 0;
  if (!TakeExponent(text, exponent)) return {};
  Whole digits = 0;
  int places = 0;
  bool any = false, point = false;
  for (char c : text) {
    if (c == '.' && !point) {
      point = true;
      continue;
    }
    if (c < '0' || c > '9') return {};
    any = true;
    // Below 10 to the 37th there is room for one more digit. Later digits behind the point can be
    // dropped, but losing one before it would change the magnitude, so that fails.
    if (digits >= powers[mostDigits - 1]) {
      if (!point) return {};
      continue;  // finer than anything we hold
    }
    digits = digits * 10 + (c - '0');
    places += point;
  }
  if (!any) return {};

  // The exponent moves the point: "1.5e-2" is 15 with 1 + 2 = 3 places, 0.015. Negative places are
  // filled with zeros, so "1e3" becomes 1000 with none.
  for (places -= exponent; places < 0; ++places) {
    if (digits >= powers[mostDigits - 1]) return {};
    digits *= 10;
  }
  if (places > mostPlaces) {
    int spare = places - mostPlaces;
    // A large negative exponent can ask for a power beyond the table; so little is left then that
    // it counts as zero.
    digits = spare > mostDigits ? 0 : Divide(digits, powers[spare], Rounding::HalfEven);
    places = mostPlaces;
  }
  return Decimal(negative ? -digits : digits, places);
}

bool Decimal::IsWhole() const { return digits % powers[places] == 0; }

Decimal Decimal::Rounded(int toPlaces, Rounding how) const {
  toPlaces = std::max(toPlaces, 0);
  if (toPlaces >= places) return *this;
  return {Divide(digits, powers[places - toPlaces], how), toPlaces};
}

Decimal Decimal::Trimmed() const {
  Decimal result = *this;
  for (; result.places > 0 && result.digits % 10 == 0; --result.places) result.digits /= 10;
  return result;
}

Decimal Decimal::DividedBy(const Decimal& by, int toPlaces, Rounding how) const {
  if (by.IsZero()) return {};
  toPlaces = std::clamp(toPlaces, 0, mostPlaces);
  Decimal a = Trimmed(), b = by.Trimmed();
  // Scales one side so that the whole quotient already has `toPlaces` places and is rounded just
  // once. 1.25 by 5 to one place has shift -1: 125 by 50 is 2 rest 25, and half to even gives 0.2.
  int shift = toPlaces + b.places - a.places;
  Whole number = a.digits, divisor = b.digits;
  Whole& scaled = shift >= 0 ? number : divisor;
  // The size of the shift is tested first because it is the index into `powers`.
  if (std::abs(shift) > mostDigits || __builtin_mul_overflow(scaled, powers[std::abs(shift)], &scaled))
    return Decimal(ToDouble() / by.ToDouble()).Rounded(toPlaces, how);  // too long for an exact answer
  return {Divide(number, divisor, how), toPlaces};
}

Decimal Decimal::Toward(const Decimal& to, float part) const {
  // At the end it returns `to` itself, with its own places and no trace of the multiplication.
  return part >= 1 ? to : *this + (to - *this) * Decimal(static_cast<double>(part));
}

double Decimal::ToDouble() const {
  std::string text = Text();
  double value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

std::string Decimal::Text() const {
  std::string text = DigitsOf(digits);
  auto behind = static_cast<size_t>(places);
  // Zero has no digits at all here, and small numbers have too few. 5 with two places is padded to
  // "005" and becomes "0.05".
  if (text.size() <= behind) text.insert(0, behind + 1 - text.size(), '0');
  if (places > 0) text.insert(text.size() - behind, 1, '.');
  return digits < 0 ? "-" + text : text;
}

Decimal operator+(const Decimal& a, const Decimal& b) {
  const Decimal& finer = a.places >= b.places ? a : b;
  const Decimal& coarser = a.places >= b.places ? b : a;
  // Gives up places of the finer number one by one until the sum fits. Each try rounds the
  // original again, so errors don't add up.
  for (int places = finer.places; places >= coarser.places; --places) {
    Whole raised = 0, sum = 0;
    if (!__builtin_mul_overflow(coarser.digits, powers[places - coarser.places], &raised) &&
        !__builtin_add_overflow(raised, finer.Rounded(places, Rounding::HalfEven).digits, &sum))
      return {sum, places};
  }
  return Decimal(a.ToDouble() + b.ToDouble());
}

Decimal operator*(const Decimal& a, const Decimal& b) {
  Whole product = 0;
  if (__builtin_mul_overflow(a.digits, b.digits, &product)) return Decimal(a.ToDouble() * b.ToDouble());
  int places = a.places + b.places;
  if (places <= Decimal::mostPlaces) return {product, places};
  return {Divide(product, powers[places - Decimal::mostPlaces], Rounding::HalfEven), Decimal::mostPlaces};
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
  Whole scaleA = powers[a.places], scaleB = powers[b.places];
  // Whole parts are compared first, because raising complete numbers to the same places could
  // overflow. Remainders keep their sign, so -0.5 and 0.5, both with whole part 0, still differ.
  if (auto whole = a.digits / scaleA <=> b.digits / scaleB; whole != 0) return whole;
  // What stands behind the point always fits once both have the same places.
  int places = std::max(a.places, b.places);
  return a.digits % scaleA * powers[places - a.places] <=> b.digits % scaleB * powers[places - b.places];
}

}  // namespace engine
