#include "features/payments/withdraw/PayOutPhoneView.h"

#include "core/ControllersManager.h"
#include "core/phone/PhoneNumber.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Settling.h"
#include "features/payments/PaymentRequests.h"
#include "features/payments/TellWhy.h"
#include "features/payments/widgets/SelectedSum.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/widgets/ButtonStates.h"

namespace features::payments {
namespace {

const Component::Known<PayOutPhoneView> known;

}  // namespace

void PayOutPhoneView::OnCreate() {
  PayOutMethodBase::OnCreate();
  phoneNumInput->Changed.Subscribe(this, &PayOutPhoneView::OnField);
  phoneNumInput->Field()->EndEdit.Subscribe(this, &PayOutPhoneView::OnPhoneEndEdit);
  smsField->Changed.Subscribe(this, &PayOutPhoneView::OnChanged);
  for (const Provider& one : providers) one.toggle->Changed.Subscribe(this, [this](bool) { OnField(); });
  nextButton->Clicked.Subscribe(this, &PayOutPhoneView::SetNextStep);
  reSendSms->SMSCodeRequested.Subscribe(this, &PayOutPhoneView::OnCodeMissing);
}

// Who has read that his code was wrong types it once more, without a tap on its line.
void PayOutPhoneView::OnStart() {
  if (auto* popups = GetController<IPopupManager>())
    popups->PopupHide.Subscribe(this, [this](IPopup*) {
      if (isActive && isSmsRequested) smsField->Activate();
    });
}

void PayOutPhoneView::Activate(const Param& param) {
  PayOutMethodBase::Activate(param);
  PhoneNumber own = PhoneFormatHelper::GetStoredNumber(GetModel<ProfileModel>()->ProfileData.PhoneNumber);
  // Who has typed another one, and comes back from an earlier step, finds it there.
  if (!std::exchange(hasNumber, true)) phoneNumInput->Field()->SetText(own.NonformatedNumber);
  bool onlyDigits = methodData && methodData->View.OnlyDigits;
  // No blank: a phone's keyboard adds one behind what it suggests.
  smsField->SetContent(onlyDigits ? InputField::Content::Whole : InputField::Content::Letters);
  smsField->accepts = onlyDigits ? &IsDigit : nullptr;
  ShowStep(false);
}

void PayOutPhoneView::Deactivate() {
  PayOutMethodBase::Deactivate();
  code.LetGo();
  operatorCheck.Kill();
  isSmsRequested = false;
  smsField->SetTextSilently("");
  for (const Provider& one : providers) one.toggle->SetOnSilently(false);
}

std::string PayOutPhoneView::NumberText() const { return PhoneFormatHelper::WithPrefix(phoneNumInput->PhoneNumber()); }

std::string PayOutPhoneView::SelectedProvider() const {
  for (const Provider& one : providers)
    if (one.toggle->IsOn()) return ViewWithSms() && !one.nameWithSms.empty() ? one.nameWithSms : one.name;
  return {};
}

void PayOutPhoneView::ShowStep(bool isCode) {
  isSmsRequested = isCode;
  phoneContent->SetActive(!isCode);
  smsContent->SetActive(isCode);
  Need<Settling>()->Restart();  // a second tap on the button was meant for the step before
  CheckNextButton();
}

void PayOutPhoneView::CheckNextButton() {
  if (!methodData) return;
  int length = static_cast<int>(TextLength(smsField->GetText()));
  bool hasCode = length >= minSmsSymbolsCount && length <= maxSmsSymbolsCount;
  const char* missing = isSmsRequested               ? (hasCode ? nullptr : "PayOutMissingCode")
                        : SelectedProvider().empty() ? "PayOutMissingOperator"
                        : !phoneNumInput->IsValid()  ? "PayOutMissingPhone"
                                                     : nullptr;
  bool asksForCode = ViewWithSms() && !isSmsRequested;
  ShowReady(nextButton, asksForCode ? Term("PayOutPage_Button_Sms_Text") : WithdrawText(*methodData),
            missing ? Term(missing) : "");
  if (code.IsUnderway()) nextButton->SetInteractable(false);
}

// A code that is on its way belongs to the number and the operator that it was asked for.
void PayOutPhoneView::OnField() {
  code.LetGo();
  CheckNextButton();
}

// A tap on an operator also ends the editing of the number. So this waits for a moment before it reminds the player
// that he has to choose an operator.
void PayOutPhoneView::OnPhoneEndEdit(std::string) {
  operatorCheck.Kill();
  operatorCheck = CallLater(
      this, delayBeforeOperatorClick,
      [this] {
        if (isActive && !isSmsRequested && SelectedProvider().empty())
          ShowPopup(PopupData::Universal, "PayOutPhoneErrorTitle", "PayOutPhoneErrorMessage", {"Close"});
      },
      TweenClock::Real);
}

void PayOutPhoneView::SetNextStep() {
  if (ViewWithSms() && !isSmsRequested) return GetSms();
  Json body = Json::Object({{"phone", phoneNumInput->PhoneNumber().FullNumber}, {"phoneProvider", SelectedProvider()}});
  if (ViewWithSms()) {
    body.Set("verificationCode", smsField->GetText());
    body.Set("winId", winId);
  }
  TryStartTransaction(body);
}

// The code may have gone to a wrong number: he reads which one it was.
void PayOutPhoneView::OnCodeMissing() {
  auto again = WhileAlive(this, [this] {
    if (isSmsRequested) GetSms();
  });
  IPopup* popup =
      ShowPopup(PopupData::Universal, "PayOutPage_info_02", "PayOutPage_Info_PopUp_26",
                {"PayOutPage_Button_Sms_Text", again}, PopupButton{"Back", WhileAlive(this, [this] { StepBack(); })});
  if (popup) popup->UpdateMainText(Format(Term("PayOutPage_Info_PopUp_26"), NumberText()));
}

void PayOutPhoneView::GetSms() {
  Request request = PaymentRequests::SendPayOutSms(
      Json::Object({{"phone", phoneNumInput->PhoneNumber().FullNumber}, {"phoneProvider", SelectedProvider()}}));
  request->once = true;
  reSendSms->StartTimer(methodData->NotificationDelay);
  code.Ask(request, [this](const ReqEvtArgs& answer) { OnSmsSent(answer); });
  CheckNextButton();
}

void PayOutPhoneView::OnSmsSent(const ReqEvtArgs& answer) {
  if (!answer.IsSuccessResponse()) {
    CheckNextButton();
    reSendSms->StopTimer();
    return TellWhy(answer);
  }
  const Json& said = answer.parsedContent;
  winId = said["winId"].Text();
  if (said.Has("minSymbolsCount") && said.Has("maxSymbolsCount")) {
    minSmsSymbolsCount = ReadWhole(said["minSymbolsCount"], 1);
    maxSmsSymbolsCount = ReadWhole(said["maxSymbolsCount"], 99);
  }
  smsField->SetLimit(maxSmsSymbolsCount);
  smsField->SetTextSilently("");
  smsReceivingText->SetTerm("PayOutPage_Info_PopUp_26");
  smsReceivingText->SetParameters({NumberText()});
  ShowStep(true);
  smsField->Activate();  // the keypad opens by itself
  reSendSms->StartTimer(methodData->NotificationDelay);
}

bool PayOutPhoneView::StepBack() {
  if (!isSmsRequested) return false;
  ShowStep(false);
  SteppedBack.Raise();
  return true;
}

}  // namespace features::payments
