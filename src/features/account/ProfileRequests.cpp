#include "features/account/ProfileRequests.h"

#include "api/requests/DeviceInfo.h"

namespace features::account {

Request ProfileRequests::GetTurboGameReplays(const std::string& lastGameTs) {
  return Make(GET, {"GetTurboGameReplays", "/api/v2/replay/top?lastWinAmount=2147483647&lastGameTs={0}"}, {lastGameTs});
}

Request ProfileRequests::ChangePassword(const std::string& oldPassword, const std::string& newPassword) {
  return Make(POST, {"ChangePassword", "/api/v2/password/change"},
              Json::Object({{"newPassword", newPassword}, {"oldPassword", oldPassword}}));
}

Request ProfileRequests::RegisterChatBotEmail(const std::string& email) {
  return Make(POST, {"RegisterChatBotEmail", "/api/v2/register/chatBotUser/email/register"},
              Json::Object({{"email", email}}));
}

Request ProfileRequests::ConfirmChatBotEmail(const std::string& code) {
  return Make(POST, {"ConfirmChatBorEmail", "/api/v2/register/chatBotUser/email/confirm"},
              Json::Object({{"code", code}, {"deviceInfo", DeviceInfo()}}));
}

Request ProfileRequests::RequestEmailCode(const std::string& email) {
  return Make(POST, {"RequestEmailCode", "/api/v2/profile/emailCode"}, Json::Object({{"email", email}}));
}

Request ProfileRequests::UpdateEmail(const std::string& code, const std::string& email) {
  return Make(POST, {"UpdateEmail", "/api/v2/profile/updateEmail"}, Json::Object({{"code", code}, {"email", email}}));
}

}  // namespace features::account
