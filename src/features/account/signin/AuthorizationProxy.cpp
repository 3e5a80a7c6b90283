#include "features/account/signin/AuthorizationProxy.h"

#include "api/requests/AccountRequests.h"
#include "api/requests/SignInRequests.h"
#include "core/Analytic.h"
#include "core/EventBusController.h"
#include "core/IFingerprint.h"
#include "core/events/LoginEvent.h"
#include "engine/base/Text.h"
#include "features/account/ProfileRequests.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "shell/network/ErrorReaction.h"

namespace features::account {
namespace {

using Fail = AuthorizationProxy::Fail;

// `lookUp` finds out what became of it; refusals are told at once.
Fail WhenLost(std::function<void(const Refusal&, const Fail&)> lookUp, Fail error) {
  return [=](const Refusal& why) {
    if (why.isLost) lookUp(why, error);
    else error(why);
  };
}

// Not lost: somebody else plays, and the transport ended what was asked for the one before.
bool HasEnded(const ReqEvtArgs& answer, long long player) {
  return answer.IsLost() && player != -1 && player != CurrentPlayer();
}

}  // namespace

Refusal ReadRefusal(const ReqEvtArgs& answer) {
  if (answer.statusCode < 100 || answer.statusCode == 502 || answer.statusCode == 503)
    return {ServerError::UNDEFINED, "ConnectionError", true};
  Refusal refusal{ServerErrorConverter::GetError(answer.Errors())};
  const ErrorReaction* known = ErrorReaction::Find(answer);
  if (known && known->kind == ErrorReaction::Popup) refusal.term = known->text;
  refusal.hasFailed = answer.statusCode >= 500 || answer.Says("DB_ERROR");
  refusal.isExplained = known || refusal.error != ServerError::UNDEFINED || refusal.hasFailed;
  return refusal;
}

void AuthorizationProxy::Ask(Request request, Success success, Fail error) const {
  request->isQuiet = true;
  api::Ask(request, WhileAlive(this, [success, error, player = request->player](const ReqEvtArgs& answer) {
             if (answer.IsSuccessResponse()) success();
             else if (error && !HasEnded(answer, player)) error(ReadRefusal(answer));
           }));
}

void AuthorizationProxy::Enter(Request request, Success success, Fail error) const {
  request->isQuiet = true;
  bool isNew = request->route == SignInRequests::registration;  // it may leave the guest's tokens as they are
  api::Ask(request, WhileAlive(this, [success, error, isNew, player = request->player](const ReqEvtArgs& answer) {
             if (HasEnded(answer, player)) return;
             if (!answer.IsSuccessResponse()) return error(ReadRefusal(answer));
             if (!isNew && answer.parsedContent["refreshToken"].Text().empty()) return error({});
             success();
             EventBusController::Publish(LoginEvent{});
           }));
}

void AuthorizationProxy::RequestCode(const std::string& phoneNumber, Success success, Fail error) const {
  Analytic::Send({"mq_send_request_for_otc_sms"});
  Ask(SignInRequests::RequestCode(phoneNumber), success, error);
}

void AuthorizationProxy::ConfirmCode(const std::string& code, const std::string& phone, Success success,
                                     Fail error) const {
  Enter(SignInRequests::ConfirmSMSCode(code, phone, CurrentFingerprint()), success, error);
}

void AuthorizationProxy::Login(const std::string& email, const std::string& pass, Success success, Fail error) const {
  Enter(SignInRequests::Login(email, pass, CurrentFingerprint()), success, error);
}

void AuthorizationProxy::Register(const std::string& code, const std::string& phone, const std::string& promoCode,
                                  Success success, Fail error) const {
  Enter(Once(SignInRequests::Register(code, phone, promoCode, CurrentFingerprint())), success, error);
}

void AuthorizationProxy::RegisterInstall(Success success) const { Ask(SignInRequests::RegisterInstall(), success, {}); }

void AuthorizationProxy::ResetPassword(const std::string& email, const std::string& newPass, Success success,
                                       Fail error) const {
  Ask(SignInRequests::ResetPassword(email, newPass), success, error);
}

void AuthorizationProxy::ConfirmResetPassword(const std::string& code, Success success, Fail error) const {
  Ask(Once(SignInRequests::ConfirmResetPasswordCode(code)), success, error);
}

void AuthorizationProxy::ChangePassword(const std::string& oldPass, const std::string& newPass, Success success,
                                        Fail error) const {
  // If the answer got lost, a sign-in with the new password shows whether it counts.
  auto lookUp = [this, newPass, success](const Refusal& why, const Fail& error) {
    const std::string& email = GetModel<ProfileModel>()->ProfileData.Email;
    Ask(SignInRequests::Login(email, newPass, CurrentFingerprint()), success, [=](const Refusal&) { error(why); });
  };
  Ask(Once(ProfileRequests::ChangePassword(oldPass, newPass)), success, WhenLost(lookUp, error));
}

void AuthorizationProxy::GetUnblockCode(const std::string& phone, Success success, Fail error) const {
  Ask(SignInRequests::GetUnblockCode(phone), success, error);
}

void AuthorizationProxy::UnblockAccount(const std::string& code, const std::string& phone, Success success,
                                        Fail error) const {
  Enter(SignInRequests::UnblockUser(code, phone, CurrentFingerprint()), success, error);
}

void AuthorizationProxy::RequestEmailCode(const std::string& email, Success success, Fail error) const {
  Ask(ProfileRequests::RequestEmailCode(email), success, error);
}

void AuthorizationProxy::AttachEmail(const std::string& code, const std::string& email, Success success,
                                     Fail error) const {
  auto lookUp = [this, email, success](const Refusal& why, const Fail& error) {
    api::Ask(Quietly(AccountRequests::GetProfile()), WhileAlive(this, [=](const ReqEvtArgs& answer) {
               if (SameIgnoringCase(answer.parsedContent["email"].Text(), email)) success();
               else error(why);
             }));
  };
  Ask(Once(ProfileRequests::UpdateEmail(code, email)), success, WhenLost(lookUp, error));
}

}  // namespace features::account
