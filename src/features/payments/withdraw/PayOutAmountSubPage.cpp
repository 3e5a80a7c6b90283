#include "features/payments/withdraw/PayOutAmountSubPage.h"

#include "core/CountryContainer.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/MoneyText.h"
#include "shell/numericpad/UniversalNumericPad.h"
#include "shell/widgets/ButtonStates.h"

namespace features::payments {
namespace {

const Component::Known<PayOutAmountSubPage> known;

}  // namespace

// What this way takes of his balance: of 22.50 only 22 in cash. The market says how many digits an amount may have.
Decimal PayOutAmountSubPage::Most() const {
  Decimal most = std::min(methodData->Range.Max, withdrawable.Most());
  if (int digits = CountryContainer::Current().finInputLimits.outputLimit; digits > 0)
    most = std::min(most, Decimal::Parse("1e" + std::to_string(digits)).value_or(0) - 1);
  return methodData->WithCents ? most : most.Rounded(0, Rounding::Floor);
}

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
      {AmountText(methodData->Range.Min), AmountText(methodData->Range.Max), methodData->CurrencyName});
  Decimal chosen = methodData->SelectedAmount ? methodData->SelectedAmount->Amount : methodData->Range.Min;
  sum->SetAmount(methodData->WithCents ? chosen : std::max(chosen.Rounded(0, Rounding::Floor), methodData->Range.Min));
  ShowBalance();
}

void PayOutAmountSubPage::Deactivate() {
  PayOutMethodBase::Deactivate();
  if (auto* pad = UniversalNumericPad::Instance()) pad->Close();
}

void PayOutAmountSubPage::ShowBalance() {
  if (!isActive || !methodData) return;
  withdrawable.Show(availableAmount);
  sum->Init(methodData->Range.Min, Most(), methodData->CurrencyName);
  CheckAmount();
}

void PayOutAmountSubPage::OpenPad() {
  auto* pad = UniversalNumericPad::Instance();
  if (!pad) return;
  pad->Open(this, {.type = methodData->WithCents ? NumericPadInputType::Decimal : NumericPadInputType::Integer,
                   .title = Term("NumericPadSetSum"),
                   .value = sum->CurrentAmount().Text(),
                   .min = methodData->Range.Min,
                   .max = Most(),
                   .onChange =
                       [this](const std::string& typed) { sum->SetAmount(Decimal::Parse(typed).value_or(0)); },
                   .onContinue = [this] { OnContinue(); },
                   .isAlone = true});
}

bool PayOutAmountSubPage::IsInBorder() const {
  return methodData && sum->CurrentAmount() >= methodData->Range.Min && sum->CurrentAmount() <= Most();
}

void PayOutAmountSubPage::CheckAmount() {
  if (!methodData) return;
  std::string missing;
  if (Most() < methodData->Range.Min)
    missing = Format(Term("PayOutMissingMoney"), MoneyText(methodData->Range.Min, methodData->CurrencyName));
  else if (!IsInBorder())
    missing = Format(Term("rd_LimitCurrency"), AmountText(methodData->Range.Min), AmountText(Most()),
                     methodData->CurrencyName);
  ShowReady(nextButton, Term("Continue"), missing);
}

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
