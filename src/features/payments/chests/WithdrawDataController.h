#pragma once
#include <optional>

#include "api/Asking.h"
#include "core/Manager.h"
#include "features/payments/Payments.h"
#include "play/records/LobbyGameData.h"

namespace features::payments {

// What the casino says of the game before a withdrawal: its bets, and whether a round of it waits to be finished.
// Without an answer there is no game, and nobody is kept from his money.
class WithdrawDataController : public Manager {
 public:
  void GetWithdrawData();
  bool IsLoading() const { return question.IsUnderway(); }
  const std::optional<LobbyGameData>& WithdrawData() const { return withdrawData; }  // while it is fresh
  Decimal StakeFor(const Decimal& amount) const;  // the largest bet that is no more than half of it; 0: none
  Event<> DataLoaded;

 private:
  Question question{this};
  std::optional<LobbyGameData> withdrawData;
};

}  // namespace features::payments
