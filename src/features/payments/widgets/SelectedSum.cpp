#include "features/payments/widgets/SelectedSum.h"

#include "engine/data/Localization.h"
#include "services/text/NumberFormatHelper.h"

namespace features::payments {

std::string SumText(double amount, const std::string& currency) {
  std::string sum = AmountText(amount);
  return currency.empty() ? sum : sum + "\u00A0" + currency;
}

std::string DepositText(double amount, const std::string& currency) {
  return Format(Term("PayInDepositSum"), SumText(amount, currency));
}

void ShowSelectedSum(Text* text, const TransactionMethodData& method) {
  if (!text || !method.SelectedAmount) return;
  text->SetTerm("PayInSelectedSum");
  text->SetParameters({SumText(method.SelectedAmount->Amount, method.CurrencyName)});
}

std::string WithdrawText(const TransactionMethodData& method) {
  if (!method.SelectedAmount) return Term("PayOutPage_PayOutButton");
  return Format(Term("PayOutWithdrawSum"), SumText(method.SelectedAmount->Amount, method.CurrencyName));
}

}  // namespace features::payments
