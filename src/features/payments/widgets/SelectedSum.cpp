#include "features/payments/widgets/SelectedSum.h"

#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "services/text/MoneyText.h"

namespace features::payments {

std::string DepositText(const Decimal& amount, const std::string& currency) {
  return Format(Term("PayInDepositSum"), MoneyText(amount, currency));
}

void ShowSelectedSum(Text* text, const TransactionMethodData& method) {
  if (!text || !method.SelectedAmount) return;
  text->SetTerm("PayInSelectedSum");
  text->SetParameters({MoneyText(method.SelectedAmount->Amount, method.CurrencyName)});
}

void ShowFee(Text* text, double percent) {
  text->SetTerm(percent > 0 ? "PayInMethodCommission" : "PayInNoFee");
  text->SetParameters({percent});
  // On a badge: green is for what costs nothing.
  if (auto* badge = text->Host()->Parent()->Get<Image>())
    badge->SetColor(Color::Parse(percent > 0 ? "#FFD25E" : "#3EDC9A"));
}

std::string WithdrawText(const TransactionMethodData& method) {
  if (!method.SelectedAmount) return Term("PayOutPage_PayOutButton");
  return WithdrawText(method.SelectedAmount->Amount, method.CurrencyName);
}

std::string WithdrawText(const Decimal& amount, const std::string& currency) {
  return Format(Term("PayOutWithdrawSum"), MoneyText(amount, currency));
}

}  // namespace features::payments
