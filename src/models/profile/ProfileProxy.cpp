#include "models/profile/ProfileProxy.h"

#include "api/requests/AccountRequests.h"
#include "api/requests/SignInRequests.h"
#include "models/GameData.h"

namespace models {

// A new refresh token in an answer has been stored by the player model before this runs.
AnswerHandler ProfileProxy::Then(Action success, Action fail) const {
  return WhileAlive(this, [success, fail](const ReqEvtArgs& answer) {
    const Action& next = answer.IsSuccessResponse() ? success : fail;
    if (next) next();
  });
}

const ProfileData& ProfileProxy::ProfileData() const { return GetModel<ProfileModel>()->ProfileData; }

void ProfileProxy::GetProfileData(Action success, Action fail) {
  auto taken = [this, success] {
    UpdateProfile.Raise();
    if (success) success();
  };
  SendJoined(AccountRequests::GetProfile(AccessToken(), Then(taken, fail)));
}

void ProfileProxy::BlockAccount(const std::string& reason, const std::string& comment, Action success) {
  Send(AccountRequests::BlockUser(reason, comment, AccessToken(), Then(success)));
}

void ProfileProxy::GetUnblockCode(const std::string& phone, Action success) {
  Send(SignInRequests::GetUnblockCode(phone, AccessToken(), Then(success)));
}

void ProfileProxy::UnblockAccount(const std::string& code, const std::string& phone, const std::string& fingerPrint,
                                  Action success, Action fail) {
  Send(SignInRequests::UnblockUser(code, phone, AccessToken(), fingerPrint, Then(success, fail)));
}

void ProfileProxy::ChangePassword(const std::string& oldPass, const std::string& newPass, Action success, Action fail) {
  Send(AccountRequests::ChangePassword(oldPass, newPass, AccessToken(), Then(success, fail)));
}

void ProfileProxy::RegisterChatBotEmail(const std::string& email, Action success,
                                        std::function<void(std::string)> fail) {
  auto refused = [fail] {
    if (fail) fail("");
  };
  Send(AccountRequests::RegisterChatBotEmail(email, AccessToken(), Then(success, refused)));
}

void ProfileProxy::ConfirmChatBotEmail(const std::string& code, Action success, Action fail) {
  Send(AccountRequests::ConfirmChatBotEmail(code, AccessToken(), Then(success, fail)));
}

void ProfileProxy::SetEmailSubscription(bool subscribe) {
  Send(AccountRequests::SetEmailSubscription(subscribe, AccessToken()));
}

void ProfileProxy::SetSmsSubscription(bool subscribe) {
  Send(AccountRequests::SetSmsSubscription(subscribe, AccessToken()));
}

}  // namespace models
