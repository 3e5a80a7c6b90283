#include "features/payments/withdraw/PayOutMethodBase.h"

#include "engine/data/Localization.h"
#include "models/AllMoney.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/CutAmounts.h"
#include "services/text/MoneyText.h"

namespace features::payments {

void PayOutMethodBase::OnCreate() {
  DefaultSubPage::OnCreate();
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &PayOutMethodBase::ShowBalance);
}

void PayOutMethodBase::Activate(const Param& param) {
  if (auto* given = param.Get<TransactionMethod>()) methodData = *given;
  DefaultSubPage::Activate(param);
  if (!methodData || !methodData->SelectedAmount) return;
  for (const auto& text : sumTexts) {
    text->SetTerm("PayOutSelectedSum");
    text->SetParameters({MoneyText(methodData->SelectedAmount->Amount, methodData->CurrencyName)});
  }
  PayOutMethodBase::ShowBalance();
}

void PayOutMethodBase::ShowBalance() {
  if (!methodData || !methodData->SelectedAmount) return;
  Decimal rest = AllMoney() + withdrawable.waiting - methodData->SelectedAmount->Amount;
  std::string terms = Terms();
  for (const auto& text : restTexts) {
    text->SetTerm("PayOutRest");
    text->SetParameters({terms.empty() ? Term("PayOutWhen") : terms, MoneyText(CutToShown(rest))});
  }
}

void PayOutMethodBase::TryStartTransaction(Json data) {
  if (!methodData || !methodData->SelectedAmount) return;
  if (!data.Has("type")) data.Set("type", methodData->Type);
  data.Set("amount", methodData->SelectedAmount->Amount);
  TransactionStarted.Raise(data);
}

}  // namespace features::payments
