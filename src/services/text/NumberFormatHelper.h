#pragma once
#include <optional>
#include <string>

#include "core/market/CountryData.h"
#include "engine/base/Culture.h"

namespace services {

// Every amount that a player reads is written here: with the separators and the decimals of the market, and with K, M
// and B where space is short. Never with a currency sign, which is a text of its own beside the amount.
class NumberFormatHelper {
 public:
  static NumberFormatHelper& Instance();  // of the market this client was built for
  explicit NumberFormatHelper(const CurrencyFormat& market);

  const Culture& CurrentCulture() const { return currentCulture; }
  int FloatOptionalPartSize() const { return currencyFormat.floatOptionalPartSize; }

  // ---- whole amounts without decimals, others with all of them: "1,500" and "1,500.50"
  std::string GetCurrencyFormat(const Decimal& value) const { return GetCurrencyFormat(value, formatFloat); }
  std::string GetCurrencyFormat(const Decimal& value, std::string_view customFormat) const;
  std::string GetCurrencyFormat(std::string_view wholeNumber) const;  // what is none comes back unchanged
  std::string GetCurrencyFormat(const char* wholeNumber) const {
    return GetCurrencyFormat(std::string_view(wholeNumber));
  }
  std::string GetCurrencyFormat(const std::string& wholeNumber) const {
    return GetCurrencyFormat(std::string_view(wholeNumber));
  }
  std::string GetCurrencyOptionalFormat(const Decimal& value) const {
    return GetCurrencyFormat(value, formatOptionalFloat);
  }
  std::string GetCurrencyTrimFormat(const Decimal& value) const { return GetCurrencyFormat(TrimToFloor(value)); }
  std::string GetNumberByCurrentCulture(const Decimal& value) const { return Text(value, "N0"); }

  // ---- always with decimals; F2 without grouping
  std::string GetCurrencyOptionalFormatWithConstFloatPart(const Decimal& value) const {
    return Text(value, formatOptionalFloat);
  }
  std::string GetCurrencyF2(const Decimal& value) const { return Text(value, formatF2); }
  std::string GetCurrencyOptionalF2(const Decimal& value) const { return Text(value, formatOptionalF2); }
  std::string GetCurrencyOptionalN2Format(const Decimal& value) const;  // grouped from 1000 on

  // ---- every decimal that the amount has
  std::string GetExactCurrencyFormat(const Decimal& value) const;
  std::string GetExactCurrencyFormatWithConstFloatPart(const Decimal& value) const { return Text(value, exactMask); }

  // ---- never more than there is: cut, not rounded
  Decimal TrimToFloor(const Decimal& value) const {
    return value.Rounded(currencyFormat.floatPartSize, Rounding::Floor);
  }

  // ---- short forms
  // "1.25M"; in full when digits would be lost
  std::string RoundedOffFormat(const Decimal& value, bool startFormatFrom10K) const;
  std::string GetStringBigValue(const Decimal& value) const;      // "12.34 K"
  std::string GetStringBigValuePlus(const Decimal& value) const;  // "12K+"
  std::string GetFloorKFormat(int value) const;                   // "1.9K"
  // "1.23M" in Nigeria, as the phone writes numbers.
  std::string RoundedOffFormat(const std::string& wholeNumber) const;

  // What the operations above have written; nothing when it is no number.
  std::optional<Decimal> Parse(std::string_view amount) const { return currentCulture.ParseNumber(amount); }

 private:
  std::string Text(const Decimal& value, std::string_view pattern) const {
    return NumberText(value, pattern, currentCulture);
  }

  const Culture& currentCulture;
  CurrencyFormat currencyFormat;
  std::string formatFloat, formatOptionalFloat, formatF2, formatOptionalF2, exactMask;
};

// The short way for what a player wins, has or pays: "1,500.50". `MoneyText` adds the currency.
std::string AmountText(const Decimal& amount);

}  // namespace services
