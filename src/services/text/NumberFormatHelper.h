#pragma once
#include "core/CountryData.h"
#include "engine/base/Culture.h"

namespace services {

// An amount as it came, with all the digits that its type really holds.
struct Amount {
  template <std::integral T>
  Amount(T value) : exact(static_cast<long long>(value)), number(static_cast<double>(value)), whole(true) {}
  Amount(float value) : exact(value), number(value), whole(std::fmod(value, 1.0f) == 0) {}
  Amount(double value) : exact(value), number(value), whole(std::fmod(value, 1.0) == 0) {}
  Amount(const Decimal& value) : exact(value), number(value.ToDouble()), whole(value.IsWhole()) {}

  Decimal exact;
  double number;
  bool whole;
};

// Every amount that a player reads is written here: with the separators and the decimals of the market, and with K, M
// and B where space is short. Never with a currency sign, which is a text of its own beside the amount.
class NumberFormatHelper {
 public:
  static NumberFormatHelper& Instance();  // of the market this client was built for
  explicit NumberFormatHelper(const CurrencyFormat& market);

  const Culture& CurrentCulture() const { return currentCulture; }
  int FloatOptionalPartSize() const { return currencyFormat.floatOptionalPartSize; }

  // ---- whole amounts without decimals, others with all of them: "1,500" and "1,500.50"
  std::string GetCurrencyFormat(const Amount& value) const { return GetCurrencyFormat(value, formatFloat); }
  std::string GetCurrencyFormat(const Amount& value, std::string_view customFormat) const;
  std::string GetCurrencyFormat(std::string_view wholeNumber) const;  // what is none comes back unchanged
  std::string GetCurrencyFormat(const char* wholeNumber) const {
    return GetCurrencyFormat(std::string_view(wholeNumber));
  }
  std::string GetCurrencyFormat(const std::string& wholeNumber) const {
    return GetCurrencyFormat(std::string_view(wholeNumber));
  }
  std::string GetCurrencyOptionalFormat(const Amount& value) const {
    return GetCurrencyFormat(value, formatOptionalFloat);
  }
  std::string GetCurrencyTrimFormat(double value) const { return GetCurrencyFormat(TrimToFloor(value)); }
  std::string GetNumberByCurrentCulture(const Amount& value) const { return Text(value, "N0"); }

  // ---- always with decimals; F2 without grouping
  std::string GetCurrencyOptionalFormatWithConstFloatPart(const Amount& value) const {
    return Text(value, formatOptionalFloat);
  }
  std::string GetCurrencyF2(const Amount& value) const { return Text(value, formatF2); }
  std::string GetCurrencyOptionalF2(const Amount& value) const { return Text(value, formatOptionalF2); }
  std::string GetCurrencyOptionalN2Format(const Amount& value) const;  // grouped from 1000 on

  // ---- every decimal that the amount has
  std::string GetExactCurrencyFormat(const Decimal& value) const;
  std::string GetExactCurrencyFormatWithConstFloatPart(const Decimal& value) const { return Text(value, exactMask); }

  // ---- never more than there is: cut, not rounded
  double TrimToFloor(double value) const { return TrimToFloor(value, currencyFormat.floatPartSize); }
  static double TrimToFloor(double value, int digits);

  // ---- short forms
  std::string RoundedOffFormat(const Amount& value,
                               bool startFormatFrom10K) const;  // "1.25M"; in full when digits would be lost
  std::string GetStringBigValue(double value) const;            // "12.34 K"
  std::string GetStringBigValuePlus(double value) const;        // "12K+"
  std::string GetFloorKFormat(int value) const;                 // "1.9K"
  std::string RoundedOffFormat(
      const std::string& wholeNumber) const;  // "1.23M" in Nigeria, as the phone writes numbers

  // What the operations above have written; nothing when it is no number.
  std::optional<double> ParseDouble(std::string_view amount) const;
  std::optional<float> ParseFloat(std::string_view amount) const;

 private:
  std::string Text(const Amount& value, std::string_view pattern) const {
    return NumberText(value.exact, pattern, currentCulture);
  }

  const Culture& currentCulture;
  CurrencyFormat currencyFormat;
  std::string formatFloat, formatOptionalFloat, formatF2, formatOptionalF2, exactMask;
};

// The short way for what a player wins, has or pays: "1,500.50", and with the market's currency.
std::string AmountText(const Amount& amount);
std::string WithCurrency(const std::string& amount);

}  // namespace services
