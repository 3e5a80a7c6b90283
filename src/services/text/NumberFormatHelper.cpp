#include "services/text/NumberFormatHelper.h"

#include "core/CountryContainer.h"
#include "core/InfoMQContainer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"

namespace services {
namespace {

constexpr double maxValueForFormat = 1000;

struct BigKey {
  std::string_view letter;
  double below;      // the first amount that is too big for it
  Decimal unit;      // what one of it is worth, as a factor
  int decimals;      // of the form with a plus
  double neglected;  // what the plus looks at
};
const std::array<BigKey, 3>& BigKeys() {
  static const std::array<BigKey, 3> keys{{{"K", 1e6, *Decimal::Parse("1e-3"), 0, 1e3},
                                           {"M", 1e9, *Decimal::Parse("1e-6"), 1, 1e5},
                                           {"B", 1e12, *Decimal::Parse("1e-9"), 1, 1e7}}};
  return keys;
}

const BigKey* FindBigKey(double value) {
  for (const BigKey& key : BigKeys())
    if (value < key.below) return &key;
  MQLogger::LogError(Format("Error in ToBigValue, value - {0}", value));
  return nullptr;
}

// The pattern and the factor of an amount from 1000 on.
std::pair<std::string_view, Decimal> ShortPattern(double value) {
  const auto& [thousands, millions, billions] = BigKeys();
  if (value >= 1e8) return {"0.#M", millions.unit};
  if (value >= 1e6) return {"0.##M", millions.unit};
  if (value >= 1e5) return {"0.#K", thousands.unit};
  return {"0.##K", thousands.unit};
}

}  // namespace

NumberFormatHelper& NumberFormatHelper::Instance() {
  static NumberFormatHelper instance(CountryContainer::Current().currencyFormat);
  return instance;
}

NumberFormatHelper::NumberFormatHelper(const CurrencyFormat& market)
    : currentCulture(Culture::Find(market.languageTag)),
      currencyFormat(market),
      formatFloat("N" + std::to_string(market.floatPartSize)),
      formatOptionalFloat("N" + std::to_string(market.floatOptionalPartSize)),
      formatF2("F" + std::to_string(market.floatPartSize)),
      formatOptionalF2("F" + std::to_string(market.floatOptionalPartSize)) {
  auto sure = static_cast<size_t>(std::clamp(market.floatOptionalPartSize, 0, Decimal::mostPlaces));
  exactMask = "#,##0." + std::string(sure, '0') + std::string(Decimal::mostPlaces - sure, '#');
}

std::string NumberFormatHelper::GetCurrencyFormat(const Amount& value, std::string_view customFormat) const {
  return Text(value, value.whole ? "N0" : customFormat);
}

std::string NumberFormatHelper::GetCurrencyFormat(std::string_view wholeNumber) const {
  if (auto number = ParseWhole(wholeNumber)) return GetCurrencyFormat(*number);
  MQLogger::LogError("Can't Parse  float value - " + std::string(wholeNumber));
  return std::string(wholeNumber);
}

std::string NumberFormatHelper::GetCurrencyOptionalN2Format(const Amount& value) const {
  return Text(value, value.number >= maxValueForFormat ? formatFloat : formatOptionalF2);
}

std::string NumberFormatHelper::GetExactCurrencyFormat(const Decimal& value) const {
  return value.IsWhole() ? Text(value, "#,##0") : GetExactCurrencyFormatWithConstFloatPart(value);
}

double NumberFormatHelper::TrimToFloor(double value, int digits) {
  return Decimal(value).Rounded(digits, Rounding::Floor).ToDouble();
}

std::string NumberFormatHelper::RoundedOffFormat(const Amount& value, bool startFormatFrom10K) const {
  double number = value.number;
  if (!value.whole || number < (startFormatFrom10K ? 10'000 : 1000) || std::fmod(number, 10) != 0)
    return GetCurrencyOptionalFormat(value);
  bool fitsMillions = std::fmod(number, 10'000) == 0;
  auto [pattern, unit] = ShortPattern(fitsMillions ? number : std::min(number, 999'999.0));
  return Text(value.exact * unit, pattern);
}

std::string NumberFormatHelper::RoundedOffFormat(const std::string& wholeNumber) const {
  auto value = ParseWhole(wholeNumber);
  if (!value || InfoMQContainer::Instance().GetCurrentCountry() != Country::Nigeria) return wholeNumber;
  if (*value < 1000) return NumberText(*value, "#,0", Culture::Device());
  auto [pattern, unit] = ShortPattern(static_cast<double>(*value));
  return NumberText(*value * unit, pattern, Culture::Device());
}

std::string NumberFormatHelper::GetStringBigValue(double value) const {
  if (value < 10'000) return GetCurrencyOptionalFormat(TrimToFloor(value));
  const BigKey* key = FindBigKey(value);
  if (!key) return {};
  Decimal units = (Decimal(value) * key->unit).Rounded(currencyFormat.floatPartSize, Rounding::Floor);
  return GetCurrencyOptionalFormat(units) + " " + std::string(key->letter);
}

std::string NumberFormatHelper::GetStringBigValuePlus(double value) const {
  if (value < 10'000) return GetCurrencyOptionalFormat(value);
  const BigKey* key = FindBigKey(value);
  if (!key) return {};
  Decimal units = (Decimal(value) * key->unit).Rounded(key->decimals, Rounding::Floor);
  return units.Trimmed().Text() + std::string(key->letter) + (std::fmod(value, key->neglected) != 0 ? "+" : "");
}

std::string NumberFormatHelper::GetFloorKFormat(int value) const {
  if (value < 1000) return GetNumberByCurrentCulture(value);
  Decimal thousands = (value * BigKeys()[0].unit).Rounded(1, Rounding::Floor);
  return Text(thousands, thousands.IsWhole() ? "0" : "0.0") + "K";
}

std::optional<double> NumberFormatHelper::ParseDouble(std::string_view amount) const {
  auto number = currentCulture.ParseNumber(amount);
  return number ? std::optional(number->ToDouble()) : std::nullopt;
}

std::optional<float> NumberFormatHelper::ParseFloat(std::string_view amount) const {
  auto number = ParseDouble(amount);
  return number ? std::optional(static_cast<float>(*number)) : std::nullopt;
}

std::string AmountText(const Amount& amount) {
  return NumberFormatHelper::Instance().GetCurrencyOptionalFormat(amount);
}
std::string WithCurrency(const std::string& amount) { return Format(Term("CurrencyAndSum"), amount); }

}  // namespace services
