#pragma once
#include <string>
#include <vector>

#include "core/names/MetaCurrency.h"
#include "engine/data/Field.h"

namespace models {

MetaCurrency ReadMetaCurrency(const std::string& name);  // None for an unknown one, which is logged

// What the player has of a currency, or what something costs in it.
struct ExchangeRate {
  Decimal amount = field("balance", ReadValue<Decimal>(raw("amount")));
  MetaCurrency moneyType = ReadMetaCurrency(field("type"));
  friend bool operator==(const ExchangeRate&, const ExchangeRate&) = default;
};

// A copy with the amount added to the entry of that currency, or to a new one at the end.
std::vector<ExchangeRate> AddOrUpdate(std::vector<ExchangeRate> list, MetaCurrency moneyType, const Decimal& amount);
const ExchangeRate* FindByType(const std::vector<ExchangeRate>& list, MetaCurrency type);

// Crystals, rubies and sparks.
struct MetaMoneyBalanceData {
  bool Enabled = field("enabled");
  std::vector<ExchangeRate> metaMoneyBalance = field("balances");
  std::vector<ExchangeRate> NotUpdatedMetaMoneyBalance;  // won already, but not yet shown to the player

  Decimal GetAmountByType(MetaCurrency type) const;
  Decimal GetAmountAllTypes() const;
  void AddOrUpdate(MetaCurrency moneyType, const Decimal& amount);  // among what is not yet shown
};

}  // namespace models
