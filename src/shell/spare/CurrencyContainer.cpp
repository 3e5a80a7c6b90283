/*
 * Chooses between two pairs of texts, sign first or sign last, by the currency format of the
 * current country, and switches the other pair off. The choice is made once, in OnCreate; the
 * other methods work on the chosen pair, so before it SetValueString only logs an error.
 */
#include "shell/spare/CurrencyContainer.h"

#include "core/market/CountryContainer.h"

namespace shell {
namespace {

const Component::Known<CurrencyContainer> container;

// Texts missing from the template are skipped.
void Switch(const Ref<Text>& text, bool on) {
  if (text) text->SetEnabled(on);
}

}  // namespace

void CurrencyContainer::OnCreate() {
  const bool isFirst = CountryContainer::Current().currencyFormat.isCurrencySignFirst;
  value = isFirst ? currencyFirstSignValue : currencyLastSignValue;
  sign = isFirst ? currencyFirstSign : currencyLastSign;
  for (const auto& text : {currencyFirstSignValue, currencyFirstSign}) Switch(text, isFirst);
  for (const auto& text : {currencyLastSignValue, currencyLastSign}) Switch(text, !isFirst);
}

void CurrencyContainer::SetValueString(const std::string& text) {
  if (value) value->SetText(text);
  else MQLogger::LogError("Currency Container: ActiveTextValue is NULL");
}

void CurrencyContainer::SetEnabledActiveText(bool on) {
  Switch(value, on);
  Switch(sign, on);
}

}  // namespace shell
