#pragma once
#include <optional>
#include <vector>

#include "models/balance/BonusBalanceData.h"
#include "models/balance/MetaMoneyBalanceData.h"

namespace models {

struct PiggyBalanceData {
  bool Enabled = field("enabled");
  Decimal Balance = field("balance");
  Decimal WithdrawalMinAmount = field("withdrawalMinAmount");
  double Multiplier = field("multiplier");
  Decimal InitialAmount = field("initialAmount");
  Decimal MaxBalance = field("maxBalance");
  friend bool operator==(const PiggyBalanceData&, const PiggyBalanceData&) = default;
};

// What the player has. Never changed in place: each answer makes a new one.
struct PlayerBalanceData {
  Decimal Balance, BonusMoneyTotalBalance, DailyBetsSum;
  Decimal Prize;                                               // what of it can be taken out
  std::optional<std::vector<BonusBalanceData>> BonusBalances;  // absent until the casino told them, as what follows
  std::optional<PiggyBalanceData> PiggyBank;
  std::optional<models::MetaMoneyBalanceData> MetaMoneyBalanceData;
  std::optional<std::vector<long long>> ContestBalance;  // a slot shows the first one

  const BonusBalanceData* GetBalanceByCurrency(BonusBalanceType type) const;
  PlayerBalanceData With(const Json& change) const;  // the same with what a "playerBalance" says, which may be any part
};

}  // namespace models

template <> struct engine::Reading<models::PlayerBalanceData> {
  static models::PlayerBalanceData Read(const Json& json) { return models::PlayerBalanceData().With(json); }
};
