#pragma once
#include "engine/base/Param.h"
#include "services/text/NumberFormatHelper.h"

namespace play {

// What the counters and popups of a slot are opened with: an int counts spins, a float or double is an amount of money,
// a text stands for itself. Of anything else nothing is shown.
struct ShownValue {
  explicit ShownValue(const Param& value) {
    if (auto* words = value.Get<std::string>()) text = *words;
    if (auto* count = value.Get<int>()) text = std::to_string(*count), number = *count;
    if (auto* amount = value.Get<float>()) Write(*amount);
    if (auto* amount = value.Get<double>()) Write(*amount);
  }

  std::optional<std::string> text;
  std::optional<double> number;

 private:
  void Write(const services::Amount& amount) {
    text = services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(amount);
    number = amount.number;
  }
};

}  // namespace play
