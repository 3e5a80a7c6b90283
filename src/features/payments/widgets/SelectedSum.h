#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "features/payments/records/TransactionsData.h"

namespace features::payments {

// "Top up by 50 BYN", on whatever does it.
std::string DepositText(const Decimal& amount, const std::string& currency);

// What leaves the player's account, with what his bank takes. Where nobody can reckon that, what he tops up by.
void ShowSelectedSum(Text* text, const TransactionMethodData& method, const BankFee& fee = {});

// Whether it costs something; how much only where the casino's words leave no doubt.
void ShowFee(Text* text, bool costs, const std::string& howMuch = {});

// One of two limits: a currency that the way to pay brings stands behind both.
std::string OneLimit(const Decimal& amount, const std::string& currency);

// "10 to 500 BYN"; without a least or a most amount only the other.
void ShowLimits(Text* text, const TransactionMethodData& method);

// "Withdraw 50 BYN", on the button that does it.
std::string WithdrawText(const TransactionMethodData& method);
std::string WithdrawText(const Decimal& amount, const std::string& currency);

}  // namespace features::payments
