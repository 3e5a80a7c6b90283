#include "features/account/signin/AuthorizationProxy.h"

#include "api/requests/SignInRequests.h"
#include "core/Analytic.h"
#include "core/EventBusController.h"
#include "core/IFingerprint.h"
#include "core/events/LoginEvent.h"
#include "features/account/ProfileRequests.h"
#include "shell/network/ErrorReaction.h"

namespace features::account {
Refusal ReadRefusal(const ReqEvtArgs& answer) {
  if (answer.statusCode < 100 || answer.statusCode == 502 || answer.statusCode == 503)
    return {ServerError::UNDEFINED, "ConnectionError"};
  Refusal refusal{ServerErrorConverter::GetError(answer.content)};
  const ErrorReaction* known = ErrorReaction::Find(answer.content);
  if (known && known->kind == ErrorReaction::Popup) refusal.term = known->text;
  return refusal;
}

void AuthorizationProxy::Ask(Request request, Success success, Fail error) const {
  request->ignoreErrorHandler = true;
  api::Ask(std::move(request), WhileAlive(this, [success, error](const ReqEvtArgs& answer) {
             if (answer.IsSuccessResponse()) success();
             else if (error) error(ReadRefusal(answer));
           }));
}

void AuthorizationProxy::Enter(Request request, Success success, Fail error) const {
  request->ignoreErrorHandler = true;
  bool isNew = request->route == SignInRequests::registration;  // whoever registers may keep the token that he has
  api::Ask(std::move(request), WhileAlive(this, [success, error, isNew](const ReqEvtArgs& answer) {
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
  Enter(SignInRequests::Register(code, phone, promoCode, CurrentFingerprint()), success, error);
}

void AuthorizationProxy::RegisterInstall(Success success) const { Ask(SignInRequests::RegisterInstall(), success, {}); }

void AuthorizationProxy::ResetPassword(const std::string& email, const std::string& newPass, Success success,
                                       Fail error) const {
  Ask(SignInRequests::ResetPassword(email, newPass), success, error);
}

void AuthorizationProxy::ConfirmResetPassword(const std::string& code, Success success, Fail error) const {
  Ask(SignInRequests::ConfirmResetPasswordCode(code), success, error);
}

void AuthorizationProxy::ChangePassword(const std::string& oldPass, const std::string& newPass, Success success,
                                        Fail error) const {
  Ask(ProfileRequests::ChangePassword(oldPass, newPass), success, error);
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
  Ask(ProfileRequests::UpdateEmail(code, email), success, error);
}

}  // namespace features::account
