#pragma once
#include <optional>
#include <string>

#include "engine/base/Param.h"
#include "services/text/NumberFormatHelper.h"

namespace play {

// What the counters and popups of a slot are opened with: an int counts spins, a Decimal is an amount of money, a text
// stands for itself. Values of other types aren't shown.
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
