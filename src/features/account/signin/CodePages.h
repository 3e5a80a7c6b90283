/*
 * Two bases for steps that wait for a code, one for messages on the phone and one for mail.
 * SmsCodePage wraps a given step and, while that is active, listens for messages and runs the
 * timer; how another code is requested is left to the derived page. In both, the code field alone
 * decides whether the player can go on.
 */
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "core/phone/Phone.h"
#include "features/account/signin/AuthorizationPage.h"
#include "features/account/signin/CodeField.h"
#include "shell/timers/TimerToRequestCode.h"

namespace features::account {

// A step that takes a code which the phone receives: typed, pasted or read from the message, and asked for once more.
template <typename Step> class SmsCodePage : public Step {
 public:
  void OnCreate() override {
    Step::OnCreate();
    timerObjects->SMSCodeRequested.Subscribe(this, &SmsCodePage::OnRequestCodeAgain);
  }
  void Activate(const Param& param) override {
    codeField->ResetField();
    Step::Activate(param);
    timerObjects->StartTimer();
    Phone::Current().SmsReceived.Subscribe(this, &SmsCodePage::OnSMSReceive);
    codeField->Field()->Activate();  // the keypad opens by itself
  }
  void Deactivate() override {
    // Undoes what Activate subscribed, so a message that comes after the step was left doesn't
    // write into its field.
    Phone::Current().SmsReceived.Unsubscribe(this, &SmsCodePage::OnSMSReceive);
    timerObjects->StopTimer();
    Step::Deactivate();
  }
  void ResetFields() override {
    Step::ResetFields();
    codeField->ResetField();
  }

 protected:
  bool CanContinue() const override { return codeField->IsValid(); }
  // A derived page can turn messages away for a while without giving up the subscription.
  virtual bool TakesMessages() const { return true; }
  virtual void RequestCode(std::function<void(ServerError)> refused) = 0;

  Ref<CodeField> codeField = field("codeField");

 private:
  void OnSMSReceive(std::string message) {
    // The number of boxes tells which run of digits is the code. Without a match the field keeps
    // what was typed.
    auto received = TakesMessages() ? CodeFromSms(message, codeField->Length()) : std::nullopt;
    if (received) codeField->SetCode(*received);
  }
  void OnRequestCodeAgain() {
    // The timer runs from the asking, not from the answer; a refusal stops it again.
    timerObjects->StartTimer();
    codeField->ResetField();
    RequestCode([this](ServerError) { timerObjects->StopTimer(); });
  }

  Ref<TimerToRequestCode> timerObjects = field("timerObjects");
};

// A step that takes the code which was sent to an address.
class MailCodePage : public AuthorizationPage {
 public:
  void Activate(const Param& param) override {
    codeField->ResetField();
    AuthorizationPage::Activate(param);
    email->SetText(Data().Email);
    codeField->Field()->Activate();
  }
  void ResetFields() override {
    AuthorizationPage::ResetFields();
    codeField->ResetField();
    email->SetText("");
  }

 protected:
  bool CanContinue() const override { return codeField->IsValid(); }

  // Not a CodeField: there are no boxes and no length known here, so validity is up to the field
  // itself.
  Ref<ValidatedField> codeField = field("codeField");

 private:
  Ref<Text> email = field("email");
};

}  // namespace features::account
