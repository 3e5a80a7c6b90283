#pragma once
#include <concepts>
#include <optional>
#include <ostream>
#include <string>

#include "engine/Layers.h"

namespace engine {

enum class Rounding { HalfAway, HalfEven, Truncate, Floor, Ceiling };

// An exact decimal number: a whole number and how many of its digits stand behind the point. Every amount that becomes
// text goes through it. Trailing zeros are kept as they were read; comparisons ignore them.
class Decimal {
 public:
  static constexpr int mostPlaces = 28;

  Decimal() = default;
  template <std::integral T>  // no other: a double would be cut silently
    requires(!std::same_as<T, bool>)
  Decimal(T value) : digits(value) {}
  explicit Decimal(double value);  // its 15 significant digits: 0.1 + 0.2 is 0.3
  explicit Decimal(float value);   // its 7 significant digits

  static std::optional<Decimal> Parse(std::string_view text);  // "-1234.50", "1e3"; no blanks, no grouping

  int Places() const { return places; }
  bool IsZero() const { return digits == 0; }
  bool IsNegative() const { return digits < 0; }
  bool IsWhole() const;

  Decimal Rounded(int toPlaces, Rounding how = Rounding::HalfAway) const;  // never adds places
  Decimal Trimmed() const;                                                 // without trailing zeros
  Decimal DividedBy(const Decimal& by, int toPlaces, Rounding how = Rounding::HalfEven) const;  // by zero gives zero
  Decimal Toward(const Decimal& to, float part) const;  // so far on the way there, 0 to 1: an amount that counts up
  double ToDouble() const;
  std::string Text() const;  // "-1234.50"

  friend Decimal operator+(const Decimal& a, const Decimal& b);
  friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
  friend Decimal operator*(const Decimal& a, const Decimal& b);
  friend Decimal operator-(const Decimal& a) { return {-a.digits, a.places}; }
  Decimal& operator+=(const Decimal& more) { return *this = *this + more; }
  Decimal& operator-=(const Decimal& less) { return *this = *this - less; }
  // How many times it holds the other: a ratio, which is no amount. `DividedBy` shares an amount out.
  friend double operator/(const Decimal& a, const Decimal& b) { return a.ToDouble() / b.ToDouble(); }
  friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
  friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }
  friend std::ostream& operator<<(std::ostream& out, const Decimal& value) { return out << value.Text(); }

 private:
  using Whole = __int128;
  Decimal(Whole digits, int places) : digits(digits), places(places) {}
  static Decimal FromSignificant(double value, int count);

  Whole digits = 0;
  int places = 0;
};

}  // namespace engine
