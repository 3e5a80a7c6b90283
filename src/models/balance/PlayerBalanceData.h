#pragma once
#include "models/balance/BonusBalanceData.h"
#include "models/balance/MetaMoneyBalanceData.h"

namespace models {

struct PiggyBalanceData {
  bool Enabled = field("enabled");
  double Balance = field("balance");
  double WithdrawalMinAmount = field("withdrawalMinAmount");
  double Multiplier = field("multiplier");
  double InitialAmount = field("initialAmount");
  double MaxBalance = field("maxBalance");
  friend bool operator==(const PiggyBalanceData&, const PiggyBalanceData&) = default;
};

// What the player has. Never changed in place: each answer makes a new one.
struct PlayerBalanceData {
  double Balance = 0;
  double BonusMoneyTotalBalance = 0;
  double DailyBetsSum = 0;
  double Prize = 0;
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
