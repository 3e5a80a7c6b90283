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
  ShowSelectedSum(selectedSumText, *method);
  // What leaves his account there.
  eripBanksScroll->feeText = [this](const BankFee& fee) {
    return Format(Term("BankFeeTotal"), MoneyText(method->AmountWith(fee), method->CurrencyName));
  };
  eripBanksScroll->UpdateData(method->View.Banks);
}

void PayInMethodErip::Deactivate() {
  DefaultSubPage::Deactivate();
  eripBanksScroll->Reset();
}

}  // namespace features::payments
