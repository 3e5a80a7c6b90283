#pragma once
#include "features/payments/records/PayOutOrder.h"

namespace features::payments {

// Says to the player how far a withdrawal is that he has ordered: `stage` chooses the words, `told` leaves out what he
// has read before.
void TellPayOut(const PayOutOrder& order);
// The casino has returned the money because of a wrong code, and he still sees the field for it.
bool CanTypeCodeAgain(const PayOutOrder& order);

void TellMonthLimit(const Decimal& limit, const Decimal& left);

// Says whether the withdrawals that he wanted to cancel are cancelled.
// Where he sees it in his history, nothing is said.
void TellPayOut(const PayOutCancellation& cancellation);

}  // namespace features::payments
