#include "features/account/signin/EmailPages.h"

#include "core/Analytic.h"

namespace features::account {
namespace {

const Component::Known<AuthorizationOldLoginPage> login("AuthorizationOldLoginPage");
const Component::Known<AuthorizationResetPasswordPage> reset("AuthorizationResetPasswordPage");
const Component::Known<ConfirmPasswordResetPage> confirm("ConfirmPasswordResetPage");

// The first that won't do says so.
bool Check(ValidatedField& email, ValidatedField& password) { return email.Check() && password.Check(); }

}  // namespace

// ---- signing in

void AuthorizationOldLoginPage::Activate(const Param& param) {
  passwordField->ResetField();
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_sign_in_switch_email"});
}

void AuthorizationOldLoginPage::ResetFields() {
  AuthorizationPage::ResetFields();
  emailField->ResetField();
  passwordField->ResetField();
}

bool AuthorizationOldLoginPage::CanContinue() const {
  return !emailField->Value().empty() && !passwordField->Value().empty();
}

void AuthorizationOldLoginPage::OnContinueClick() {
  if (!Check(*emailField, *passwordField)) return;
  auto entered = [] { CompleteSignIn([] { Analytic::Send({"mq_sign_in_success"}); }); };
  Proxy().Login(emailField->Value(), passwordField->Value(), WhileAlive(this, entered),
                Refused([](ServerError) { Analytic::Send({"mq_sign_in_failed"}); }));
}

// ---- a new password

void AuthorizationResetPasswordPage::Activate(const Param& param) {
  passField->ResetField();
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_sign_in_switch_restore"});
}

void AuthorizationResetPasswordPage::ResetFields() {
  AuthorizationPage::ResetFields();
  emailField->ResetField();
  passField->ResetField();
}

bool AuthorizationResetPasswordPage::CanContinue() const {
  return !emailField->Value().empty() && !passField->Value().empty();
}

void AuthorizationResetPasswordPage::OnContinueClick() {
  if (!Check(*emailField, *passField)) return;
  Data().Email = emailField->Value();
  Proxy().ResetPassword(Data().Email, passField->Value(), Done([this] { Owner().ChangeSubPage(confirmPage); }),
                        Refused());
}

void ConfirmPasswordResetPage::OnContinueClick() {
  Proxy().ConfirmResetPassword(codeField->Value(), Done([this] { Owner().ChangeSubPage(successPage); }), Refused());
}

}  // namespace features::account
