/*
 * Treats a list of amounts as a small map keyed by currency, searched from the front, so the first
 * entry of a currency is the one that counts. The member AddOrUpdate books into the not yet shown
 * list, while both getters read only metaMoneyBalance. An amount booked there therefore leaves
 * their results as they were.
 */
#include "models/balance/MetaMoneyBalanceData.h"

#include "engine/base/Log.h"

namespace models {

MetaCurrency ReadMetaCurrency(const std::string& name) {
  if (name.empty()) return MetaCurrency::None;
  auto type = ParseEnum<MetaCurrency>(name);
  if (!type) MQLogger::LogError("Can't parse RaffleCurrency, value - " + name);
  return type.value_or(MetaCurrency::None);
}

// The result points into the caller's list, so it must not outlive that list or be kept while the
// list grows.
const ExchangeRate* FindByType(const std::vector<ExchangeRate>& list, MetaCurrency type) {
  auto found = std::ranges::find(list, type, &ExchangeRate::moneyType);
  return found == list.end() ? nullptr : &*found;
}

std::vector<ExchangeRate> AddOrUpdate(std::vector<ExchangeRate> list, MetaCurrency moneyType, const Decimal& amount) {
  if (moneyType == MetaCurrency::None) return list;
  auto found = std::ranges::find(list, moneyType, &ExchangeRate::moneyType);
  // With 10 held, adding 5 leaves one entry of 15.
  if (found == list.end()) list.push_back({amount, moneyType});
  else found->amount += amount;
  return list;
}

Decimal MetaMoneyBalanceData::GetAmountByType(MetaCurrency type) const {
  const ExchangeRate* found = FindByType(metaMoneyBalance, type);
  return found ? found->amount : Decimal();
}

Decimal MetaMoneyBalanceData::GetAmountAllTypes() const {
  Decimal sum;
  for (const ExchangeRate& one : metaMoneyBalance) sum += one.amount;
  return sum;
}

void MetaMoneyBalanceData::AddOrUpdate(MetaCurrency moneyType, const Decimal& amount) {
  NotUpdatedMetaMoneyBalance = models::AddOrUpdate(std::move(NotUpdatedMetaMoneyBalance), moneyType, amount);
}

}  // namespace models
