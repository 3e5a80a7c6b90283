#include "features/payments/deposit/PayInMethodErip.h"

#include "features/payments/widgets/SelectedSum.h"

namespace features::payments {
namespace {

const Component::Known<PayInMethodErip> known;

}  // namespace

void PayInMethodErip::OnCreate() {
  DefaultSubPage::OnCreate();
  eripBanksScroll->Clicked.Subscribe(this, &PayInMethodErip::OnBank);
  codeButton->Clicked.Subscribe(this, [this] { CodeWanted.Raise(*last); });
}

void PayInMethodErip::Activate(const Param& param) {
  PayInMethodBase::Activate(param);
  if (!param.Get<TransactionMethod>()) return;  // the player comes back to it
  ShowAwaited(false);
  selectedSumText->SetText(DepositText(method->SelectedAmount->Amount, method->CurrencyName));
  eripBanksScroll->UpdateData(method->View.Banks);
}

void PayInMethodErip::ShowBanks() {
  if (isActive && method) eripBanksScroll->Renew(method->View.Banks);
}

void PayInMethodErip::ShowAwaited(bool on) {
  PayInMethodBase::ShowAwaited(on);
  title->SetTerm(on ? "PayInBankAwaited" : "PayInChooseBank");
  other->SetActive(on);
}

void PayInMethodErip::AwaitFrom(const EripBankData& bank) {
  last = bank;
  ShowAwaited(true);
}

void PayInMethodErip::Deactivate() {
  DefaultSubPage::Deactivate();
  eripBanksScroll->Reset();
}

}  // namespace features::payments
