#pragma once
#include <optional>
#include <string>

#include "features/account/signin/CodePages.h"

namespace features::account {

// The older way in: address and password. "told": shows that a new password counts from now on.
class AuthorizationOldLoginPage : public AuthorizationPage {
 public:
  void Activate(const Param& param) override;
  void ResetFields() override;
  void OpenedFrom(SubPageId step) override;
  SubPageId BackPage() const override { return cameFrom.value_or(backPage); }

 protected:
  bool CanContinue() const override;
  bool IsComplete() const override { return !emailField->Value().empty() && !passwordField->Value().empty(); }
  void OnContinueClick() override;

 private:
  Ref<EmailField> emailField = field("emailField");
  Ref<PasswordField> passwordField = field("passwordField");
  Ref<Object> told = field("told");
  bool hasNewPassword = false;
  std::optional<SubPageId> cameFrom;            // there a code may be on its way
  std::pair<std::string, std::string> refused;  // address and password that the casino doesn't know
};

// A new password. It counts once the code is entered that was sent to the address.
class AuthorizationResetPasswordPage : public AuthorizationPage {
 public:
  void Activate(const Param& param) override;
  void ResetFields() override;

 protected:
  bool CanContinue() const override;
  void OnContinueClick() override;

 private:
  Ref<EmailField> emailField = field("emailField");
  Ref<PasswordField> passField = field("passField");
  SubPageId confirmPage = field("confirmPage");
};

class ConfirmPasswordResetPage : public MailCodePage {
  void OnContinueClick() override;
  SubPageId successPage = field("successPage");
};

}  // namespace features::account
