#include "services/text/NumberFormatHelper.h"

#include "core/market/CountryContainer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace services {
namespace {

struct BigKey {
  std::string_view letter;
  Decimal below;      // the first amount that is too big for it
  Decimal unit;       // what one of it is worth, as a factor
  int decimals;       // of the form with a plus
  Decimal neglected;  // what the plus looks at
};
const std::array<BigKey, 3>& BigKeys() {
  static const std::array<BigKey, 3> keys{{{"K", 1'000'000, *Decimal::Parse("1e-3"), 0, 1000},
                                           {"M", 1'000'000'000, *Decimal::Parse("1e-6"), 1, 100'000},
                                           {"B", 1'000'000'000'000, *Decimal::Parse("1e-9"), 1, 10'000'000}}};
  return keys;
}

const BigKey* FindBigKey(const Decimal& value) {
  for (const BigKey& key : BigKeys())
    if (value < key.below) return &key;
  MQLogger::LogError(Format("Error in ToBigValue, value - {0}", value));
  return nullptr;
}

bool IsMultiple(const Decimal& value, const Decimal& of) { return value.DividedBy(of, 12).IsWhole(); }

// The pattern and the factor of an amount from 1000 on.
std::pair<std::string_view, Decimal> ShortPattern(const Decimal& value) {
  const auto& [thousands, millions, billions] = BigKeys();
  if (value >= 1'000'000) return {"0.##M", millions.unit};
  return {"0.##K", thousands.unit};
}
constexpr int shortPlaces = 2;

}  // namespace

NumberFormatHelper& NumberFormatHelper::Instance() {
  static std::map<core::Country, NumberFormatHelper> all;
  core::Country market = core::InfoMQContainer::Instance().GetCurrentCountry();
  auto found = all.find(market);
  if (found == all.end()) found = all.emplace(market, CountryContainer::Current().currencyFormat).first;
  return found->second;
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

std::string NumberFormatHelper::GetCurrencyFormat(const Decimal& value, std::string_view customFormat) const {
  return Text(value, value.IsWhole() ? "N0" : customFormat);
}

std::string NumberFormatHelper::GetCurrencyFormat(std::string_view wholeNumber) const {
  if (auto number = ParseWhole(wholeNumber)) return GetCurrencyFormat(*number);
  MQLogger::LogError("Can't Parse  float value - " + std::string(wholeNumber));
  return std::string(wholeNumber);
}

std::string NumberFormatHelper::GetCurrencyOptionalN2Format(const Decimal& value) const {
  return Text(value, value >= 1000 ? formatFloat : formatOptionalF2);
}

std::string NumberFormatHelper::GetExactCurrencyFormat(const Decimal& value) const {
  return value.IsWhole() ? Text(value, "#,##0") : GetExactCurrencyFormatWithConstFloatPart(value);
}

std::string NumberFormatHelper::RoundedOffFormat(const Decimal& value, bool startFormatFrom10K) const {
  if (value < (startFormatFrom10K ? 10'000 : 1000) || !IsMultiple(value, 10)) return GetCurrencyOptionalFormat(value);
  // Beside "1.25M" a "1255K" would look like less.
  const bool isMillions = value >= 1'000'000;
  const Decimal units = value * ShortPattern(value).second;
  return units.Rounded(isMillions ? 3 : shortPlaces, Rounding::Floor) == units
             ? Text(units, isMillions ? "0.###M" : "0.##K")
             : GetCurrencyOptionalFormat(value);
}

std::string NumberFormatHelper::RoundedOffFormat(const std::string& wholeNumber) const {
  auto value = ParseWhole(wholeNumber);
  if (!value || !CountryContainer::Current().hasLargeAmounts) return wholeNumber;
  if (*value < 1000) return NumberText(*value, "#,0", Culture::Device());
  auto [pattern, unit] = ShortPattern(*value);
  return NumberText((*value * unit).Rounded(shortPlaces, Rounding::Floor), pattern, Culture::Device());
}

std::string NumberFormatHelper::GetStringBigValue(const Decimal& value) const {
  if (value < 10'000) return GetCurrencyOptionalFormat(TrimToFloor(value));
  const BigKey* key = FindBigKey(value);
  if (!key) return {};
  Decimal units = (value * key->unit).Rounded(currencyFormat.floatPartSize, Rounding::Floor);
  return GetCurrencyOptionalFormat(units) + " " + std::string(key->letter);
}

std::string NumberFormatHelper::GetStringBigValuePlus(const Decimal& value) const {
  if (value < 10'000) return GetCurrencyOptionalFormat(value);
  const BigKey* key = FindBigKey(value);
  if (!key) return {};
  Decimal units = (value * key->unit).Rounded(key->decimals, Rounding::Floor);
  return units.Trimmed().Text() + std::string(key->letter) + (IsMultiple(value, key->neglected) ? "" : "+");
}

std::string NumberFormatHelper::GetFloorKFormat(int value) const {
  if (value < 1000) return GetNumberByCurrentCulture(value);
  Decimal thousands = (value * BigKeys()[0].unit).Rounded(1, Rounding::Floor);
  return Text(thousands, thousands.IsWhole() ? "0" : "0.0") + "K";
}

std::string AmountText(const Decimal& amount) {
  return NumberFormatHelper::Instance().GetCurrencyOptionalFormat(amount);
}

}  // namespace services
