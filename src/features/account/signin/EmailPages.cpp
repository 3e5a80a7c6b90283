/*
 * Signs in with address and password, and sets a new password in two steps. The reset page leaves
 * the address and the new password in Data(), and the confirming page sends the code that came by
 * mail. When the sign-in page is opened from that last step, it takes the address back out of
 * Data() and shows that the new password counts.
 */
#include "features/account/signin/EmailPages.h"

#include "core/Analytic.h"
#include "core/names/SubPageId.h"
#include "engine/base/Text.h"

namespace features::account {
namespace {

const Component::Known<AuthorizationOldLoginPage> login;
const Component::Known<AuthorizationResetPasswordPage> reset;
const Component::Known<ConfirmPasswordResetPage> confirm;

}  // namespace

// ---- signing in

void AuthorizationOldLoginPage::Activate(const Param& param) {
  // Forgotten at each opening, so the same pair may be tried again then.
  refused = {};
  if (!hasNewPassword) emailField->ResetField();
  passwordField->ResetField();
  // The flag from OpenedFrom counts for one opening: it spares the address filled in there, and
  // the exchange clears it, so the next opening starts empty.
  told->SetActive(std::exchange(hasNewPassword, false));
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_sign_in_switch_email"});
}

void AuthorizationOldLoginPage::OpenedFrom(SubPageId step) {
  hasNewPassword = step == SubPageId::LoginResetPasswordConfirm;
  if (hasNewPassword) emailField->Field()->SetText(Data().Email);
  else cameFrom = step;
}

void AuthorizationOldLoginPage::ResetFields() {
  AuthorizationPage::ResetFields();
  cameFrom.reset();
  emailField->ResetField();
  passwordField->ResetField();
}

bool AuthorizationOldLoginPage::CanContinue() const {
  // A change in either field is enough to go on again. The empty pair of the start matches
  // nothing, since IsComplete wants both filled.
  return IsComplete() && refused != std::pair(emailField->Value(), passwordField->Value());
}

void AuthorizationOldLoginPage::OnContinueClick() {
  if (!emailField->Check() || !passwordField->Check()) return;
  // A copy, as the fields may have changed by the time the answer comes.
  std::pair sent(emailField->Value(), passwordField->Value());
  auto entered = [] { CompleteSignIn([] { Analytic::Send({"mq_sign_in_success"}); }); };
  auto tell = Refused([](ServerError) { Analytic::Send({"mq_sign_in_failed"}); });
  Proxy().Login(
      sent.first, sent.second, WhileAlive(this, entered), WhileAlive(this, [this, sent, tell](const Refusal& why) {
        // The same once more would get the same answer; after a lost one, or one that passes, it may not.
        bool isFinal = why.term == "NetworkError4" || why.term == "NetworkError12";  // the password, the address
        if (isFinal) refused = sent;
        tell(why);
      }));
}

// ---- a new password

void AuthorizationResetPasswordPage::Activate(const Param& param) {
  ResetFields();
  AuthorizationPage::Activate(param);
  Analytic::Send({"mq_sign_in_switch_restore"});
}

void AuthorizationResetPasswordPage::ResetFields() {
  AuthorizationPage::ResetFields();
  emailField->ResetField();
  passField->ResetField();
}

bool AuthorizationResetPasswordPage::CanContinue() const {
  // Something in both is enough here; whether it is valid is checked on the click, which shows one
  // alert at a time, the address first.
  return !emailField->Value().empty() && !passField->Value().empty();
}

void AuthorizationResetPasswordPage::OnContinueClick() {
  if (!emailField->IsValid()) return emailField->ShowAlertPopup();
  if (!passField->IsValid()) return passField->ShowAlertPopup();
  // Stored before the request, because the confirming page reads both: the address to show it, and
  // the pair to sign in if an answer gets lost.
  Data().Email = emailField->Value();
  Data().NewPassword = passField->Value();
  Proxy().ResetPassword(Data().Email, Data().NewPassword, Done([this] { Owner().ChangeSubPage(confirmPage); }),
                        Refused());
}

void ConfirmPasswordResetPage::OnContinueClick() {
  auto tell = Refused();
  // If the answer got lost, a sign-in with the new password shows whether it counts.
  auto refused = WhileAlive(this, [this, tell](const Refusal& why) {
    if (!why.isLost) return tell(why);
    auto entered = [] { CompleteSignIn([] { Analytic::Send({"mq_sign_in_success"}); }); };
    // If this sign-in is refused too, the player is told the first refusal, not this one.
    Proxy().Login(Data().Email, Data().NewPassword, WhileAlive(this, entered), [=](const Refusal&) { tell(why); });
  });
  Proxy().ConfirmResetPassword(Trim(codeField->Value()), Done([this] { LeadTo(successPage); }), refused);
}

}  // namespace features::account
