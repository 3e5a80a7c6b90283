#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "api/PatientOrder.h"
#include "api/PatientQuestion.h"
#include "core/Manager.h"
#include "features/piggybank/PiggyBank.h"
#include "models/balance/PlayerBalanceData.h"
#include "services/popups/Unheard.h"

namespace features::piggybank {

// What the casino says of the player's piggy bank, and the one way to break it.
class PiggyBankController : public Manager {
 public:
  static std::string SumText(const Decimal& sum);  // what the pig holds or has paid: cents are cut, never rounded up
  static void TellPaid(const Decimal& sum);        // to who isn't on its page
  const PiggyBalanceData& Data() const { return data; }
  bool IsOn() const { return data.Enabled; }
  bool IsFull() const { return data.Balance > 0 && data.Balance >= data.WithdrawalMinAmount; }

  void GetPiggyBalanceTransaction();  // asks anew, for who wants to see it
  // Hears how much was paid, once the money is there. Nothing means that it wasn't paid, which the player has read by
  // then.
  using Broken = std::function<void(std::optional<Decimal>)>;
  bool IsBreaking() const { return withdrawal.IsUnderway(); }
  void BreakPiggyTransaction(Broken broken, ILoading* button = nullptr);  // `button` sleeps meanwhile

  Event<const PiggyBalanceData&> Changed;

  void OnStart() override;

 private:
  void OnBalanceUpdated();
  void OnPlayerChanged();
  void TellUnheard();
  void Follow();
  void Take(const ReqEvtArgs& answer);
  void UpdateProgress(const PiggyBalanceData& fresh);
  void Settle(const ReqEvtArgs& info, const Decimal& before, const Broken& broken);

  PiggyBalanceData data = Default<PiggyBalanceData>();
  Unheard<Decimal> unheard{"PiggyBankUnheard"};  // what was in it when he broke it
  bool isConfirmed = false;                      // the casino was asked for it since the last payout
  Question question{this}, checking{this};
  api::PatientQuestion following{this};
  PatientOrder withdrawal{this};
};

}  // namespace features::piggybank
