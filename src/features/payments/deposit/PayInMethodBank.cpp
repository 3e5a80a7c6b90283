#include "features/payments/deposit/PayInMethodBank.h"

#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/names/PageId.h"
#include "engine/device/OpenOutside.h"
#include "features/payments/PaymentRequests.h"
#include "features/payments/TellWhy.h"
#include "features/payments/deposit/PayInPopups.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "features/payments/widgets/SelectedSum.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/popups/IPopupManager.h"

namespace features::payments {
namespace {

const Component::Known<PayInMethodBank> known;
}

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
  // He may have scanned the code just now, or sent its link to his phone.
  if (auto* deposits = GetController<PayInTransactionProxy>(); deposits && isActive) deposits->WatchOn();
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

}  // namespace features::payments
