#include "features/payments/withdraw/Withdrawable.h"

#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

double Balance() { return GetModel<PlayerBalanceModel>()->PlayerBalance.Prize; }

}  // namespace

double Withdrawable::Most() const { return std::min(Balance(), monthLeft); }

void Withdrawable::Show(Text* text) const {
  text->SetTerm(monthLeft < Balance() ? "PayOutAvailableThisMonth" : "PayOutAvailable");
  text->SetParameters({MoneyText(Most())});
}

}  // namespace features::payments
