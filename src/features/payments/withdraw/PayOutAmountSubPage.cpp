#include "features/payments/withdraw/PayOutAmountSubPage.h"

#include "engine/data/Localization.h"
#include "features/payments/widgets/SelectedSum.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "shell/numericpad/UniversalNumericPad.h"

namespace features::payments {
namespace {

const Component::Known<PayOutAmountSubPage> known("PayOutAmountSubPage");

double Available() { return GetModel<PlayerBalanceModel>()->PlayerBalance.Prize; }

}  // namespace

void PayOutAmountSubPage::OnCreate() {
  PayOutMethodBase::OnCreate();
  sumInputButton->Clicked.Subscribe(this, &PayOutAmountSubPage::OpenPad);
  nextButton->Clicked.Subscribe(this, &PayOutAmountSubPage::OnContinue);
  sum->Changed.Subscribe(this, &PayOutAmountSubPage::OnChanged);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &PayOutAmountSubPage::ShowBalance);
}

void PayOutAmountSubPage::Activate(const Param& param) {
  PayOutMethodBase::Activate(param);
  if (!methodData) return;
  systemName->SetText(methodData->Name.Text());
  limit->SetTerm("rd_LimitCurrency");
  limit->SetParameters(
      {SumText(methodData->Range.Min, ""), SumText(methodData->Range.Max, ""), methodData->CurrencyName});
  sum->SetAmount(methodData->SelectedAmount ? methodData->SelectedAmount->Amount : methodData->Range.Min);
  ShowBalance();
}

void PayOutAmountSubPage::Deactivate() {
  PayOutMethodBase::Deactivate();
  if (auto* pad = UniversalNumericPad::Instance()) pad->Close();
}

void PayOutAmountSubPage::ShowBalance() {
  if (!isActive || !methodData) return;
  availableAmount->SetTerm("PayOutAvailable");
  availableAmount->SetParameters({SumText(Available(), methodData->CurrencyName)});
  sum->Init(methodData->Range.Min, std::min(methodData->Range.Max, Available()), methodData->CurrencyName);
  CheckAmount();
}

void PayOutAmountSubPage::OpenPad() {
  auto* pad = UniversalNumericPad::Instance();
  if (!pad) return;
  pad->Open(this, {.type = methodData->WithCents ? NumericPadInputType::Decimal : NumericPadInputType::Integer,
                   .title = Term("NumericPadSetSum"),
                   .value = Json(sum->CurrentAmount()).Text(),
                   .min = Decimal(methodData->Range.Min),
                   .max = Decimal(std::min(methodData->Range.Max, Available())),
                   .onChange =
                       [this](const std::string& typed) {
                         auto amount = Decimal::Parse(typed);
                         sum->SetAmount(amount ? amount->ToDouble() : 0);
                       },
                   .onContinue = [this] { OnContinue(); }});
}

bool PayOutAmountSubPage::IsInBorder() const {
  return methodData && methodData->Range.Has(sum->CurrentAmount()) && sum->CurrentAmount() <= Available();
}

void PayOutAmountSubPage::CheckAmount() { nextButton->SetInteractable(IsInBorder()); }

void PayOutAmountSubPage::OnContinue() {
  if (!IsInBorder()) return;
  if (auto* pad = UniversalNumericPad::Instance()) pad->Close();
  TransactionAmount amount = Default<TransactionAmount>();
  amount.Amount = sum->CurrentAmount();
  amount.CurrencyName = methodData->CurrencyName;
  methodData->SelectedAmount = amount;
  OnAmountChosen.Raise(methodData);
}

}  // namespace features::payments
