#pragma once
#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "features/piggybank/PiggyBank.h"
#include "models/balance/PlayerBalanceData.h"

namespace features::piggybank {

// What the casino says of the player's piggy bank, and the one way to break it. Found in the registry.
class PiggyBankController : public Component {
 public:
  const PiggyBalanceData& Data() const { return data; }
  bool IsOn() const { return data.Enabled; }
  bool IsFull() const { return data.Balance > 0 && data.Balance >= data.WithdrawalMinAmount; }

  void GetPiggyBalanceTransaction();  // asks anew
  // `broken` hears how much was paid, once the money is there; nothing was paid: none, and the player knows. Whoever waits for it: `waits`.
  void BreakPiggyTransaction(std::function<void(std::optional<double>)> broken);
  std::vector<Ref<IWaits>>& Waits() { return withdrawal.waits; }

  Event<const PiggyBalanceData&> Changed;

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnBalanceUpdated();
  void OnPlayerChanged();
  void UpdateProgress(const PiggyBalanceData& fresh);
  void Settle(const ReqEvtArgs& info, double before, const ReqEvtArgs& refusal,
              const std::function<void(std::optional<double>)>& broken);

  PiggyBalanceData data;
  Question question{this}, afterRefusal{this};
  Order withdrawal{this};
};

}  // namespace features::piggybank
