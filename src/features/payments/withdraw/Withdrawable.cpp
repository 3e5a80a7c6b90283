#include "features/payments/withdraw/Withdrawable.h"

#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/CutAmounts.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

Decimal Balance() { return GetModel<PlayerBalanceModel>()->PlayerBalance.Prize; }

}  // namespace

// Never more than there is: nobody takes out half a cent.
Decimal Withdrawable::Most() const {
  return std::min(Balance(), monthLeft.value_or(Balance())).Rounded(2, Rounding::Floor);
}

void Withdrawable::Show(Text* text) const {
  text->SetTerm(monthLeft && *monthLeft < Balance() ? "PayOutAvailableThisMonth" : "PayOutAvailable");
  text->SetParameters({MoneyText(CutToShown(Most()))});
}

}  // namespace features::payments
