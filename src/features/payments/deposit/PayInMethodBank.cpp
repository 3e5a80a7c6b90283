#include "features/payments/deposit/PayInMethodBank.h"

#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "engine/device/OpenOutside.h"
#include "engine/motion/Tween.h"
#include "features/payments/PaymentRequests.h"
#include "features/payments/TellWhy.h"
#include "features/payments/deposit/PayInPopups.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "features/payments/widgets/SelectedSum.h"
#include "models/AllMoney.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/ProfileModel.h"
#include "services/popups/IPopupManager.h"
#include "services/text/CutAmounts.h"
#include "services/text/MoneyText.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<PayInMethodBank> bank;
const Component::Known<TransactionsMethodOplati> oplati;

// Seconds in which his wallet comes up. A second tap meanwhile would open another payment there.
constexpr float opening = 3;

// He may have scanned the code just now, or sent its link to his phone.
void WatchOn(bool wasOpen) {
  if (auto* deposits = GetController<PayInTransactionProxy>(); deposits && wasOpen) deposits->WatchOn();
}

}  // namespace

void PayInMethodBank::OnCreate() {
  DefaultSubPage::OnCreate();
  smsButton->Clicked.Subscribe(this, [this] { Send(PayInNotificationType::Sms); });
  pushButton->Clicked.Subscribe(this, [this] { Send(PayInNotificationType::Push); });
  websiteButton->Clicked.Subscribe(this, &PayInMethodBank::OnWebsite);
  IPlayer::Changed.Subscribe(this, [this] { waitsUntil.reset(); });
}

void PayInMethodBank::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  if (auto* given = param.Get<std::shared_ptr<BankPayment>>()) payment = *given;
  if (!payment) return;
  ShowWebsite();
  bankName->SetText(payment->bank.Name.Text());
  details->SetText(payment->method->View.SelfPurchaseDetails.Text());
  copyButton->SetCopyData(details->GetText());
  fee->SetText(payment->bank.Commission.Text());
  fee->Host()->SetActive(!fee->GetText().empty());
  ShowSelectedSum(selectedSumText, *payment->method, !fee->GetText().empty());
  qRCodeGenerator->GenerateQrCode(payment->shortLink);
  ShowSending();
}

void PayInMethodBank::Deactivate() {
  WatchOn(isActive);
  DefaultSubPage::Deactivate();
  website.LetGo();
}

void PayInMethodBank::Send(PayInNotificationType type) {
  bool isSms = type == PayInNotificationType::Sms;
  Request request = Once(isSms ? PaymentRequests::SendEripBankLinkBySms(payment->shortLink)
                               : PaymentRequests::SendEripBankLinkByPush(payment->shortLink));
  if (sending.IsUnderway()) return;
  smsButton->SetInteractable(false);
  pushButton->SetInteractable(false);
  sending.Ask(request, [this, type, link = payment->shortLink](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) sentLink = link;
    OnSent(type, answer);
  });
}

void PayInMethodBank::OnSent(PayInNotificationType type, const ReqEvtArgs& answer) {
  ShowSending();
  if (!answer.IsSuccessResponse()) {
    MQLogger::LogError("Purchase " + NameOf(type) +
                       " with ERIP bank short link was not sent, response code: " + std::to_string(answer.statusCode));
    return TellWhy(answer);
  }
  sentNotification = type;
  waitsUntil = FocusManager::Clock() + payment->method->NotificationDelay;
  ShowSending();
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  IPopup* popup = popups->Show(PopupData::PayInNotificationPopup);
  popup->UpdateData(PayInNotificationPopupData{type, GetModel<ProfileModel>()->ProfileData.PhoneNumber});
  // The rest happens on his phone.
  popup->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this] {
                             if (IsActive()) OpenPage(PageId::GameSelector);
                           })));
}

void PayInMethodBank::ShowSending() {
  bool waits = waitsUntil.has_value();
  for (Button* button : {smsButton.Get(), pushButton.Get()}) {
    button->Host()->SetActive(!waits);
    button->SetInteractable(!sending.IsUnderway());
  }
  waiter->Host()->SetActive(waits);
  shownSeconds = -1;
}

void PayInMethodBank::OnFrame() {
  if (!waitsUntil) return;
  int left = static_cast<int>(std::ceil(*waitsUntil - FocusManager::Clock()));
  if (left <= 0) {
    waitsUntil.reset();
    return ShowSending();
  }
  if (!IsActive() || std::exchange(shownSeconds, left) == left) return;
  const bool isThisOne = sentLink == payment->shortLink;  // else he has chosen another sum or bank since
  waiter->SetTerm(!isThisOne                                        ? "PayInSendLater"
                  : sentNotification == PayInNotificationType::Push ? "PayInPushSent"
                                                                    : "PayInSmsSent");
  waiter->SetParameters({Format("{0}:{1:00}", left / 60, left % 60)});
}

void PayInMethodBank::OnWebsite() {
  auto open = [this] { OpenOutside(payment->longLink, TellNotOpened); };
  if (!payment->longLink.empty()) return open();
  Request request = Once(PaymentRequests::GetEripBankLongLink("erip", payment->bank.BankId,
                                                              payment->method->SelectedAmount->Amount, "android"));
  website.Ask(request, [this, open](const ReqEvtArgs& answer) {
    ShowWebsite();
    payment->longLink = answer.IsSuccessResponse() ? answer.parsedContent["url"].Text() : "";
    if (payment->longLink.empty()) TellWhy(answer);
    else open();
  });
  ShowWebsite();
}

void PayInMethodBank::ShowWebsite() {
  websiteButton->SetInteractable(!website.IsUnderway());
  waiting->SetActive(website.IsUnderway());
}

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
    const bool wasAwaited = IsAwaited();  // he may be paying by the old one right now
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
  WatchOn(isActive);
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
  after->SetTerm("PayInBalanceAfter");
  after->SetParameters({MoneyText(CutToShown(AllMoney() + method->SelectedAmount->Amount), method->CurrencyName)});
  TakeLink(method->SelectedAmount->ImageLink);
}

}  // namespace features::payments
