/*
 * Signs in by phone number: one page requests a code for the number, the next confirms the code.
 * They share Data(), which holds the number, the code sent last and Registered, a callback that
 * runs once the sign-in is complete. Each change of the code field tries to continue, and a
 * refusal goes to OnConfirmFail, which chooses between another try, registration and the popup for
 * an inactive user.
 */
#include "features/account/signin/PhonePages.h"

#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"

namespace features::account {
namespace {

const Component::Known<AuthorizationLoginPage> known;
const Component::Known<AuthorizationConfirmCodePage> code;

}  // namespace

// ---- the number

void AuthorizationLoginPage::ResetFields() {
  AuthorizationPage::ResetFields();
  phoneField->ResetField();
}

void AuthorizationLoginPage::OnContinueClick() {
  // Registered belongs to the number it was set for. The comparison has to come before the next
  // line, which overwrites the old number.
  if (Data().Phone.FullNumber != phoneField->PhoneNumber().FullNumber) Data().Registered = {};
  Data().Phone = phoneField->PhoneNumber();
  auto sent = Done([this] {
    Analytic::Send({"mq_onetime_request_password"});
    Owner().ChangeSubPage(nextPage);
  });
  Proxy().RequestCode(Data().Phone.FullNumber, sent,
                      Refused([](ServerError) { Analytic::Send({"mq_send_request_for_otc_sms_failed"}); }));
}

void AuthorizationLoginPage::OnIncomplete() {
  ClosePad();
  phoneField->ShowAlertPopup();
  Analytic::Send({"mq_onetime_sign_in_phone_validation_failed"});
}

// ---- the code

void AuthorizationConfirmCodePage::OnCreate() {
  SmsCodePage::OnCreate();
  codeField->Changed.Subscribe(this, [this] { Continue(); });
}

void AuthorizationConfirmCodePage::Activate(const Param& param) {
  SmsCodePage::Activate(param);
  // Cleared only here: once the popup for an inactive user was shown, messages stay unread until
  // the step is opened again.
  inactiveUser = false;
  phone->SetText(PhoneFormatHelper::WithPrefix(Data().Phone));
}

void AuthorizationConfirmCodePage::ResetFields() {
  SmsCodePage::ResetFields();
  phone->SetText("");
}

void AuthorizationConfirmCodePage::OnContinueClick() {
  // Kept so that OnConfirmFail can tell whether the field has changed since.
  Data().Code = codeField->Value();
  // Registered is copied now, so a later change of Data() doesn't affect this answer.
  auto confirmed = [registered = Data().Registered] {
    CompleteSignIn([registered] {
      Analytic::Send({"mq_onetime_sign_in_success"});
      if (registered) registered();
    });
  };
  Proxy().ConfirmCode(Data().Code, Data().Phone.FullNumber, WhileAlive(this, confirmed),
                      Refused([this](ServerError error) { OnConfirmFail(error); }));
}

void AuthorizationConfirmCodePage::OnConfirmFail(ServerError error) {
  const bool isWrong = error == ServerError::INVALID_CODE || error == ServerError::CODE_EXPIRED;
  // If 12345 was sent and the field holds 12354 when the refusal comes, the new code goes out at
  // once instead of being treated as refused.
  if (isWrong && codeField->Value() != Data().Code && CanContinue()) return Continue();  // corrected meanwhile
  // This matters only for a full field, as Shape drops the old digits just when one more than the
  // boxes hold is written.
  codeField->ExpectAnother();
  if (error == ServerError::PHONE_NOT_EXISTS) {
    Data().Registered = {};
    return Owner().ChangeSubPage(registerPage);
  }
  if (error == ServerError::INACTIVE_USER) return ShowInactiveUserPopup();
  // The two cases above have returned already, so the event counts neither them nor the three
  // errors named here.
  if (error != ServerError::INVALID_CODE && error != ServerError::CODE_EXPIRED &&
      error != ServerError::SECURITY_LIMIT_REACHED)
    Analytic::Send({"mq_onetime_sign_in_failed"});
}

// The message with the code may be there before this answer.
void AuthorizationConfirmCodePage::RequestCode(std::function<void(ServerError)> refused) {
  auto again = Done([this] {
    Analytic::Send({"mq_onetime_request_password"});
    Continue();
  });
  // A refusal also ends in Continue, after the timer was stopped: a code that is already in the
  // field may still be good.
  auto lost = [this, refused = std::move(refused)](ServerError error) {
    refused(error);
    Continue();
  };
  Proxy().RequestCode(Data().Phone.FullNumber, again, Refused(lost));
}

void AuthorizationConfirmCodePage::ShowInactiveUserPopup() {
  inactiveUser = true;
  ShowError({});
  ShowPopup(PopupData::Universal, "PopupAccountDeleted_Title", "PopupAccountDeleted_Description",
            {"PopupButton_Recovery", WhileAlive(this, [this] { RequestUnblockCode(); })},
            PopupButton{"PopupButton_Ok", [] { OpenPage(PageId::GameSelector); }});
}

void AuthorizationConfirmCodePage::RequestUnblockCode() {
  // The popup can outlast the step; its button then requests nothing.
  if (!isActive) return;
  auto sent = Done([this] {
    Analytic::Send({"mq_onetime_request_unblock"});
    Owner().ChangeSubPage(unblockAccountPage);
  });
  Proxy().GetUnblockCode(Data().Phone.FullNumber, sent, Refused());
}

}  // namespace features::account
