#pragma once
#include "engine/ui/Text.h"
#include "features/payments/records/TransactionsData.h"

namespace features::payments {

// "Top up by 50 BYN", on whatever does it.
std::string DepositText(const Decimal& amount, const std::string& currency);

// What the player is about to pay; an absent text is fine.
void ShowSelectedSum(Text* text, const TransactionMethodData& method);

// What a way to pay or a bank keeps of it.
void ShowFee(Text* text, double percent);

// "Withdraw 50 BYN", on the button that does it.
std::string WithdrawText(const TransactionMethodData& method);
std::string WithdrawText(const Decimal& amount, const std::string& currency);

}  // namespace features::payments
