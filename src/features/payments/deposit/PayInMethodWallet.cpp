#include "features/payments/deposit/PayInMethodWallet.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/device/OpenOutside.h"
#include "engine/motion/Tween.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "features/payments/widgets/SelectedSum.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<TransactionsMethodOplati> known;

// Seconds in which his wallet comes up. A second tap meanwhile would open another payment there.
constexpr float opening = 3;

}  // namespace

void TransactionsMethodOplati::OnCreate() {
  PayInMethodBase::OnCreate();
  openButton->Clicked.Subscribe(this, &TransactionsMethodOplati::OnOpen);
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &TransactionsMethodOplati::OnTerms);
}

// The casino may change the payment link of an amount while the page shows it. The player must not pay by the old one:
// the page takes the new one, or leads back to the ways to pay if there is none any more. Not while he is paying,
// though: in front of those he would pay once more, and not read how this payment ends.
void TransactionsMethodOplati::OnTerms() {
  if (!isActive || !method || !method->SelectedAmount) return;
  const TransactionMethod now =
      ReadMethods(RemoteConfigParam::PayInConfig, RemoteConfigParam::HiddenPurchaseSystems).Find(method->Type);
  const auto amounts = now ? now->View.Amounts : std::vector<TransactionAmount>();
  auto same = std::ranges::find(amounts, method->SelectedAmount->Amount, &TransactionAmount::Amount);
  if (same == amounts.end() || same->ImageLink.empty()) {
    if (IsAwaited()) TakeLink("");
    else if (auto* navigator = GetController<IPageNavigator>())
      navigator->TryActivateSubPage(SubPageId::PayInMethodSelection);
  } else if (same->ImageLink != method->SelectedAmount->ImageLink) {
    now->SelectedAmount = *same;
    now->CustomBackPageId = method->CustomBackPageId;
    const bool wasAwaited = IsAwaited();  // He may be paying by the old one right now
    Activate(now);
    ShowAwaited(wasAwaited);
  }
}

void TransactionsMethodOplati::OnOpen() {
  auto* deposits = GetController<PayInTransactionProxy>();
  // The page has his first payment watched as long as it is open. This may be another one.
  if (deposits && (IsAwaited() || !deposits->HasUnlisted())) deposits->Watch();
  else if (deposits) deposits->WatchOn();
  ShowAwaited(true);
  openButton->SetInteractable(false);
  CallLater(this, opening, [this] { WakeButton(); }, TweenClock::Real);
  OpenOutside(method->SelectedAmount->ImageLink, WhileAlive(this, [this] {
                WakeButton();
                ShowAwaited(false);
                how->SetTerm("PayInWalletNotOpened");
              }));
}

void TransactionsMethodOplati::Deactivate() {
  // He may have scanned the code just now.
  if (auto* deposits = GetController<PayInTransactionProxy>(); deposits && isActive) deposits->WatchOn();
  PayInMethodBase::Deactivate();
}

void TransactionsMethodOplati::ShowAwaited(bool on) {
  const bool hasEnded = IsAwaited() && !on;
  PayInMethodBase::ShowAwaited(on);
  ShowHow();
  if (hasEnded) OnTerms();
}

void TransactionsMethodOplati::ShowHow() {
  const bool hasCode = !method->SelectedAmount->ImageLink.empty();
  how->SetTerm(!IsAwaited() ? "PayInScan" : hasCode ? "PayInWalletOpened" : "PayInWalletAwaited");
}

void TransactionsMethodOplati::WakeButton() { openButton->SetInteractable(!method->SelectedAmount->ImageLink.empty()); }

void TransactionsMethodOplati::TakeLink(const std::string& link) {
  method->SelectedAmount->ImageLink = link;
  qRCodeGenerator->GenerateQrCode(link);
  scan->SetActive(!link.empty());
  WakeButton();
  ShowHow();
}

void TransactionsMethodOplati::Activate(const Param& param) {
  PayInMethodBase::Activate(param);
  if (!method || !method->SelectedAmount) return;
  methodName->SetText(method->Name.Text());
  ShowSelectedSum(selectedSumText, *method);
  ShowAwaited(false);
  TakeLink(method->SelectedAmount->ImageLink);
}

}  // namespace features::payments
