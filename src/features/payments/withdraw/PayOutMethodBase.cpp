#include "features/payments/withdraw/PayOutMethodBase.h"

#include "services/text/MoneyText.h"

namespace features::payments {

void PayOutMethodBase::Activate(const Param& param) {
  if (auto* given = param.Get<TransactionMethod>()) methodData = *given;
  DefaultSubPage::Activate(param);
  if (!sumText || !methodData || !methodData->SelectedAmount) return;
  sumText->SetTerm("PayOutSelectedSum");
  sumText->SetParameters({MoneyText(methodData->SelectedAmount->Amount, methodData->CurrencyName)});
}

void PayOutMethodBase::TryStartTransaction(Json data) {
  if (!methodData || !methodData->SelectedAmount) return;
  if (!data.Has("type")) data.Set("type", methodData->Type);
  data.Set("amount", methodData->SelectedAmount->Amount);
  OnStartTransaction.Raise(data);
}

}  // namespace features::payments
