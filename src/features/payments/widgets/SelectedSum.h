#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "features/payments/records/TransactionsData.h"

namespace features::payments {

// "Top up by 50 BYN", on whatever does it.
std::string DepositText(const Decimal& amount, const std::string& currency);

// What the player pays. Where his bank keeps something, too, only what he tops up by.
void ShowSelectedSum(Text* text, const TransactionMethodData& method, bool hasFee = false);

void ShowFee(Text* text, bool costs);  // on a badge

// One of two limits: a currency that the way to pay brings stands behind both.
std::string OneLimit(const Decimal& amount, const std::string& currency);

// "10 to 500 BYN"; without a least or a most amount only the other.
void ShowLimits(Text* text, const TransactionMethodData& method);

// "Withdraw 50 BYN", on the button that does it.
std::string WithdrawText(const TransactionMethodData& method);
std::string WithdrawText(const Decimal& amount, const std::string& currency);

}  // namespace features::payments
