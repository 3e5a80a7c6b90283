#include "api/requests/SignInRequests.h"

#include "api/IInstallation.h"
#include "api/requests/DeviceInfo.h"
#include "core/ControllersManager.h"
#include "engine/device/DeviceFacts.h"

namespace api {
namespace {

// The servers hear of an installation until one of them has answered that it did.
AnswerHandler TellNews(const std::string& news, const AnswerHandler& callback) {
  if (news.empty()) return callback;
  return [callback](const ReqEvtArgs& answer) {
    auto* installation = GetController<IInstallation>();
    if (answer.IsSuccessResponse() && installation) installation->ForgetNews();
    if (callback) callback(answer);
  };
}

std::string InstallNews() {
  auto* installation = GetController<IInstallation>();
  std::string word = installation ? installation->News() : "";
  return word.empty() ? word : "{appInstalledOrUpdated:" + word + "}";
}

}  // namespace

bool SignInRequests::EndsSession(const ReqEvtArgs& answer) {
  if (answer.IsSuccessResponse() || answer.IsLost() || !answer.isReadable) return false;
  if (answer.Says("SESSION_EXPIRED", "INCONSISTENT_TOKENS", "PASSWORD_CHANGED", "BLOCKED_USER", "INACTIVE_USER"))
    return true;
  return answer.statusCode == 401 && !answer.Says("DB_ERROR", "SERVER_ERROR", "CONFIGURATION_ERROR", "MAINTENANCE");
}

Request SignInRequests::AuthMessage(AnswerHandler callback, const std::string& fingerPrint) {
  std::string news = InstallNews();
  Json body = DeviceInfo();
  if (!news.empty()) body.Set("additionalData", news);
  if (!fingerPrint.empty()) body.Set("fingerPrint", fingerPrint);
  Request request = Make(POST, authentication, body);
  request->token.clear();
  request->callback = TellNews(news, callback);
  return request;
}

Request SignInRequests::RefreshToken(const std::string& accessToken, const std::string& refreshToken,
                                     AnswerHandler callback, const std::string& fingerPrint) {
  std::string news = InstallNews();
  Json device = DeviceInfo(fingerPrint);
  if (!news.empty()) device.Set("additionalData", news);
  Request request = Make(POST, refresh, Json::Object({{"deviceInfo", device}, {"accessToken", accessToken}}));
  request->token = refreshToken;
  request->tellsRefusal = true;  // it ends the session, and who sees to that says so
  request->callback = TellNews(news, callback);
  return request;
}

Request SignInRequests::RegisterInstall() {
  return Quietly(Make(POST, {"RegisterInstall", "/api/v2/session/register_install_data"}, DeviceInfo()));
}

Request SignInRequests::AttributionData(const Json& data) {
  return Quietly(Make(POST, {"AttributionData", "/api/v2/attribution"},
                      Json::Object({{"data", data}, {"deviceId", DeviceFacts::Instance().id}})));
}

Request SignInRequests::Login(const std::string& email, const std::string& password, const std::string& fingerPrint) {
  return Make(POST, {"LoginByEmail", "/api/v2/login/byEmail"},
              Json::Object({{"password", password}, {"deviceInfo", DeviceInfo(fingerPrint)}, {"email", email}}));
}

Request SignInRequests::RequestCode(const std::string& phone) {
  return Make(POST, {"RequestCode", "/api/v2/login/sendCode"}, Json::Object({{"phone", phone}}));
}

Request SignInRequests::ConfirmSMSCode(const std::string& code, const std::string& phone,
                                       const std::string& fingerPrint) {
  return Make(POST, {"ConfirmSMSCode", "/api/v2/login"},
              Json::Object({{"code", code}, {"deviceInfo", DeviceInfo(fingerPrint)}, {"phone", phone}}));
}

Request SignInRequests::Register(const std::string& code, const std::string& phone, const std::string& promoCode,
                                 const std::string& fingerPrint) {
  return Make(
      POST, registration,
      Json::Object(
          {{"code", code}, {"deviceInfo", DeviceInfo(fingerPrint)}, {"phone", phone}, {"promoCode", promoCode}}));
}

Request SignInRequests::ResetPassword(const std::string& email, const std::string& newPassword) {
  return Make(POST, {"ResetPasswordByEmail", "/api/v2/password/resetToEmail"},
              Json::Object({{"password", newPassword}, {"email", email}}));
}

Request SignInRequests::ConfirmResetPasswordCode(const std::string& code) {
  return Make(POST, {"ConfirmResetPasswordCode", "/api/v2/password/confirm"}, Json::Object({{"code", code}}));
}

Request SignInRequests::GetUnblockCode(const std::string& phone) {
  return Make(POST, {"ReactivationCode", "/api/v2/profile/reactivate/send_code"}, Json::Object({{"phone", phone}}));
}

Request SignInRequests::UnblockUser(const std::string& code, const std::string& phone, const std::string& fingerPrint) {
  return Make(POST, {"ReactivateAccount", "/api/v2/profile/reactivate"},
              Json::Object({{"code", code}, {"phone", phone}, {"deviceInfo", DeviceInfo(fingerPrint)}}));
}

}  // namespace api
