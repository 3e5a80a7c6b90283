/*
 * Writes an amount with its currency sign on the side the market wants. The row has a pair of
 * texts for each order; OnCreate picks one pair and switches the other off, and later calls reach
 * only the chosen pair through `value` and `sign`.
 */
#include "shell/widgets/CurrencyContainer.h"

#include "core/CountryContainer.h"

namespace shell {
namespace {

bool IsSignFirst() { return CountryContainer::Current().currencyFormat.isCurrencySignFirst; }

// In a row whose sign stands last: moves it to "siblingIndex" where the market writes it first.
class CurrencyOrderHelper : public Component {
 public:
  void OnStart() override {
    // Where the sign stands last the row stays as it was built; otherwise the default index 0
    // makes the sign the first child.
    if (currencySign && IsSignFirst()) currencySign->SetSiblingIndex(siblingIndex);
  }

 private:
  Ref<Object> currencySign = field("currencySign");
  int siblingIndex = field("siblingIndex", 0);
};

const Component::Known<CurrencyContainer> container;
const Component::Known<CurrencyOrderHelper> order;

// A text that isn't set is skipped.
void Switch(const Ref<Text>& text, bool on) {
  if (text) text->SetEnabled(on);
}

}  // namespace

void CurrencyContainer::OnCreate() {
  bool isFirst = IsSignFirst();
  value = isFirst ? currencyFirstSignValue : currencyLastSignValue;
  sign = isFirst ? currencyFirstSign : currencyLastSign;
  for (const auto& text : {currencyFirstSignValue, currencyFirstSign}) Switch(text, isFirst);
  for (const auto& text : {currencyLastSignValue, currencyLastSign}) Switch(text, !isFirst);
}

void CurrencyContainer::SetValueString(const std::string& text) {
  if (value) value->SetText(text);
  else MQLogger::LogError("Currency Container: ActiveTextValue is NULL");
}

// Leaves the other pair alone, so switching on can't bring up both orders.
void CurrencyContainer::SetEnabledActiveText(bool on) {
  Switch(value, on);
  Switch(sign, on);
}

}  // namespace shell
