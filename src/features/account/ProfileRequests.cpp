#include "features/account/ProfileRequests.h"

#include "api/requests/DeviceInfo.h"

namespace features::account {

Request ProfileRequests::GetTurboGameReplays(const std::string& lastGameTs) {
  return Make(GET, Key::GetTurboGameReplays, {lastGameTs});
}

Request ProfileRequests::ChangePassword(const std::string& oldPassword, const std::string& newPassword) {
  return Make(POST, Key::ChangePassword, Json::Object({{"newPassword", newPassword}, {"oldPassword", oldPassword}}));
}

Request ProfileRequests::RegisterChatBotEmail(const std::string& email) {
  return Make(POST, Key::RegisterChatBotEmail, Json::Object({{"email", email}}));
}

Request ProfileRequests::ConfirmChatBotEmail(const std::string& code) {
  return Make(POST, Key::ConfirmChatBorEmail, Json::Object({{"code", code}, {"deviceInfo", DeviceInfo()}}));
}

Request ProfileRequests::RequestEmailCode(const std::string& email) {
  return Make(POST, Key::RequestEmailCode, Json::Object({{"email", email}}));
}

Request ProfileRequests::UpdateEmail(const std::string& code, const std::string& email) {
  return Make(POST, Key::UpdateEmail, Json::Object({{"code", code}, {"email", email}}));
}

}  // namespace features::account
