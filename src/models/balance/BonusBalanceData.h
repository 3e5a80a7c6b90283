#pragma once
#include <vector>

#include "core/prizes/PrizeNames.h"

namespace models {

struct SecretWheelBalanceData {
  int Id = 0;
  double Balance = 0, UnconfirmedBalance = 0;
};

// What the player has of one kind of bonus. The secret wheels are one entry together: its amounts are their sums.
class BonusBalanceData {
 public:
  BonusBalanceData(BonusBalanceType currency, double balance, double unconfirmed, double unconfirmedCampaigns = 0)
      : currency(currency), balance(balance), unconfirmed(unconfirmed), unconfirmedCampaigns(unconfirmedCampaigns) {}
  explicit BonusBalanceData(std::vector<SecretWheelBalanceData> wheels)
      : currency(BonusBalanceType::SECRET_WHEEL), wheels(std::move(wheels)) {}

  BonusBalanceType Currency() const { return currency; }
  double Balance() const;
  double UnconfirmedBalance() const;
  double UnconfirmedCampaignsBalance() const { return unconfirmedCampaigns; }
  bool Equals(const BonusBalanceData& other) const;  // but for rounding

  // ---- of the secret wheels, in the order in which the player got them
  const SecretWheelBalanceData* GetSecretWheelBalance(int id) const;
  bool HasSecretWheel(int id) const { return GetSecretWheelBalance(id); }
  int GetSecretWheelCount() const { return static_cast<int>(wheels.size()); }
  const std::vector<SecretWheelBalanceData>& SecretWheels() const { return wheels; }
  int GetFirstSecretWheelWithBalance() const;  // -1 and an error line without one
  void UpdateSecretBonusBalanceData(const std::vector<SecretWheelBalanceData>& fresh);  // new wheels go to the end

 private:
  BonusBalanceType currency;
  double balance = 0, unconfirmed = 0, unconfirmedCampaigns = 0;
  std::vector<SecretWheelBalanceData> wheels;
};

}  // namespace models
