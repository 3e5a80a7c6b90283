#pragma once
#include <optional>
#include <string>

#include "engine/base/Param.h"
#include "services/text/NumberFormatHelper.h"

namespace play {

// The text for the parameter of a counter or popup in a slot: an int is a number of spins, a Decimal an amount of
// money, and a text is shown as it is. Other types give no text.
struct ShownValue {
  explicit ShownValue(const Param& value) {
    if (auto* words = value.Find<std::string>()) text = *words;
    else if (auto* count = value.Find<int>()) {
      text = std::to_string(*count);
      number = *count;
    } else if (auto* amount = value.Get<Decimal>()) Write(*amount);
  }

  std::optional<std::string> text;
  std::optional<Decimal> number;

 private:
  void Write(const Decimal& amount) {
    text = services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(amount);
    number = amount;
  }
};

}  // namespace play
