#pragma once
#include "features/account/signin/AuthorizationPage.h"
#include "features/account/signin/CodeField.h"

namespace features::account {

// Where it begins: a phone number, to which the casino sends a code.
class AuthorizationLoginPage : public AuthorizationPage {
 public:
  void ResetFields() override;

 protected:
  bool CanContinue() const override { return phoneField->IsValid(); }
  void OnContinueClick() override;

 private:
  Ref<PhoneField> phoneField = field("phoneField");
  SubPageId nextPage = field("nextPage", SubPageId::None);
};

// The code that the phone received: typed, pasted or read from the message. It is sent as soon as it is whole.
class AuthorizationConfirmCodePage : public AuthorizationPage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;
  void ResetFields() override;

  void OnCreate() override;

 protected:
  bool CanContinue() const override { return codeField->IsValid(); }
  void OnContinueClick() override;

 private:
  void ValidateCode();
  void OnSMSReceive(std::string message);
  void OnRequestCodeAgain();
  void OnConfirmFail(ServerError error);
  void ShowInactiveUserPopup();
  void RequestUnblockCode();

  Ref<CodeField> codeField = field("codeField");
  Ref<Text> phone = field("phone");
  Ref<TimerToRequestCode> timerObjects = field("timerObjects");
  SubPageId registerPage = field("registerPage", SubPageId::None);
  SubPageId unblockAccountPage = field("unblockAccountPage", SubPageId::None);
  bool inactiveUser = false;
};

}  // namespace features::account
