#pragma once
#include <functional>

#include "features/account/signin/CodePages.h"

namespace features::account {

// Where it begins: a phone number, to which the casino sends a code.
class AuthorizationLoginPage : public AuthorizationPage {
 public:
  void ResetFields() override;

 protected:
  bool CanContinue() const override { return phoneField->IsValid(); }
  void OnContinueClick() override;
  void OnIncomplete() override;

 private:
  Ref<PhoneField> phoneField = field("phoneField");
  SubPageId nextPage = field("nextPage");
};

// The code that the phone received. It is sent as soon as it is whole.
class AuthorizationConfirmCodePage : public SmsCodePage<AuthorizationPage> {
 public:
  void Activate(const Param& param) override;
  void ResetFields() override;

  void OnCreate() override;

 protected:
  void OnContinueClick() override;
  bool TakesMessages() const override { return !inactiveUser; }
  void RequestCode(std::function<void(ServerError)> refused) override;

 private:
  void OnConfirmFail(ServerError error);
  void ShowInactiveUserPopup();
  void RequestUnblockCode();

  Ref<Text> phone = field("phone");
  SubPageId registerPage = field("registerPage");
  SubPageId unblockAccountPage = field("unblockAccountPage");
  bool inactiveUser = false;
};

}  // namespace features::account
