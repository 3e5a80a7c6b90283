// No page uses it yet.
#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"

namespace shell {

// An amount and its sign, which stands before it in some markets and behind it in others. "currencyFirstSign": the
// amount and its sign where the sign comes first.
class CurrencyContainer : public Component {
 public:
  void OnCreate() override;
  void SetValue(const Decimal& value) { SetValueString(NumberFormatHelper::Instance().GetCurrencyFormat(value)); }
  void SetValueOptionalFormat(const Decimal& value) {
    SetValueString(NumberFormatHelper::Instance().GetCurrencyOptionalFormat(value));
  }
  void SetValueString(const std::string& text);
  void SetEnabledActiveText(bool on);

  Text* ActiveTextValue() const { return value; }
  Text* ActiveTextSign() const { return sign; }

 private:
  Ref<Text> currencyFirstSignValue = field("currencyFirstSignValue"), currencyFirstSign = field("currencyFirstSign");
  Ref<Text> currencyLastSignValue = field("currencyLastSignValue"), currencyLastSign = field("currencyLastSign");
  Ref<Text> value, sign;  // the pair of this market
};

}  // namespace shell
