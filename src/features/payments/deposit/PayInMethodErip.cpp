#include "features/payments/deposit/PayInMethodErip.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/payments/widgets/SelectedSum.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

const Component::Known<PayInMethodErip> known;

}  // namespace

void PayInMethodErip::OnCreate() {
  DefaultSubPage::OnCreate();
  eripBanksScroll->Clicked.Subscribe(this, &PayInMethodErip::OnBank);
}

void PayInMethodErip::Activate(const Param& param) {
  PayInMethodBase::Activate(param);
  if (!param.Get<TransactionMethod>()) return;  // the player comes back to it
  auto sum = [this](const char* term, const Decimal& amount) {
    return Format(Term(term), MoneyText(amount, method->CurrencyName));
  };
  selectedSumText->SetText(sum("PayInDepositSum", method->SelectedAmount->Amount));
  eripBanksScroll->feeText = [this, sum](const BankFee& fee) {
    return sum("PayInSelectedSum", method->AmountWith(fee));
  };
  eripBanksScroll->UpdateData(method->View.Banks);
}

void PayInMethodErip::Deactivate() {
  DefaultSubPage::Deactivate();
  eripBanksScroll->Reset();
}

}  // namespace features::payments
