/*
 * Works out what can be withdrawn and writes it into texts. By fixes the waiting sum and the rest
 * of the month from the books, while the balance is read from the model at each call, so the
 * result can change without new books.
 */
#include "features/payments/withdraw/Withdrawable.h"

#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/CutAmounts.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

Decimal Balance() { return GetModel<PlayerBalanceModel>()->PlayerBalance.Prize; }

}  // namespace

Withdrawable Withdrawable::By(const PayOutTransactionListData& books, const Decimal& monthLimit) {
  Withdrawable now;
  // A limit of 0 leaves `monthLeft` empty, which means no limit. With 1000 allowed and 1200 used,
  // the rest is 0, not -200.
  if (monthLimit > 0) now.monthLeft = std::max<Decimal>(monthLimit - books.monthSumAmount, 0);
  for (const PayOutTransactionData& one : books.transactions)
    if (one.IsRequested()) now.waiting += one.amount;
  return now;
}

// Rounded down to whole cents.
Decimal Withdrawable::Most() const {
  Decimal all = Balance() + waiting;
  // A balance of 80.129 with 20 waiting gives 100.12; with 50 left this month, 50.
  return std::min(all, monthLeft.value_or(all)).Rounded(2, Rounding::Floor);
}

void Withdrawable::Show(Text* text) const {
  const Decimal bonus = GetModel<PlayerBalanceModel>()->PlayerBalance.BonusMoneyTotalBalance;
  const bool isLimited = monthLeft && *monthLeft < Balance() + waiting;
  text->SetTerm(isLimited ? "PayOutAvailableThisMonth" : bonus > 0 ? "PayOutAvailableBesides" : "PayOutAvailable");
  text->SetParameters({MoneyText(CutToShown(Most())), MoneyText(CutToShown(bonus))});
}

void Withdrawable::ShowWaiting(Text* text) const {
  // PayOutView compares this active state before and after the call to move its list.
  text->Host()->SetActive(waiting > 0);
  text->SetTerm("PayOutStillWaits");
  text->SetParameters({MoneyText(waiting)});
}

}  // namespace features::payments
