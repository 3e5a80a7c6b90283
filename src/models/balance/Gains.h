#pragma once
#include <vector>

#include "models/balance/MetaMoneyBalanceData.h"

namespace models {

// What of each currency has come in between the two, in hundredths: less than that is nothing to show. One that we
// don't know has neither a picture nor a word.
inline std::vector<ExchangeRate> Gains(const MetaMoneyBalanceData& before, const MetaMoneyBalanceData& now) {
  std::vector<ExchangeRate> gains;
  for (const ExchangeRate& one : now.metaMoneyBalance) {
    Decimal gain = (one.amount - before.GetAmountByType(one.moneyType)).Rounded(2, Rounding::HalfEven);
    if (gain > 0 && one.moneyType != MetaCurrency::None) gains.push_back({gain, one.moneyType});
  }
  return gains;
}

}  // namespace models
