#include "api/requests/SignInRequests.h"

#include "api/IInstallation.h"
#include "api/requests/DeviceInfo.h"
#include "core/ControllersManager.h"
#include "core/names/RequestKey.h"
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

Request SignInRequests::AuthMessage(AnswerHandler callback, const std::string& fingerPrint) {
  std::string news = InstallNews();
  Json body = DeviceInfo();
  if (!news.empty()) body.Set("additionalData", news);
  if (!fingerPrint.empty()) body.Set("fingerPrint", fingerPrint);
  Request request = Make(POST, Key::Authenticate, body);
  request->token.clear();
  request->callback = TellNews(news, callback);
  return request;
}

Request SignInRequests::RefreshToken(const std::string& accessToken, const std::string& refreshToken,
                                     AnswerHandler callback, const std::string& fingerPrint) {
  std::string news = InstallNews();
  Json device = DeviceInfo(fingerPrint);
  if (!news.empty()) device.Set("additionalData", news);
  Request request =
      Make(POST, Key::RefreshAccessToken, Json::Object({{"deviceInfo", device}, {"accessToken", accessToken}}));
  request->token = refreshToken;
  request->callback = TellNews(news, callback);
  return request;
}

Request SignInRequests::RegisterInstall() { return Quietly(Make(POST, Key::RegisterInstall, DeviceInfo())); }

Request SignInRequests::AttributionData(const Json& data) {
  return Quietly(
      Make(POST, Key::AttributionData, Json::Object({{"data", data}, {"deviceId", DeviceFacts::Instance().id}})));
}

Request SignInRequests::Login(const std::string& email, const std::string& password, const std::string& fingerPrint) {
  return Make(POST, Key::LoginByEmail,
              Json::Object({{"password", password}, {"deviceInfo", DeviceInfo(fingerPrint)}, {"email", email}}));
}

Request SignInRequests::RequestCode(const std::string& phone) {
  return Make(POST, Key::RequestCode, Json::Object({{"phone", phone}}));
}

Request SignInRequests::ConfirmSMSCode(const std::string& code, const std::string& phone,
                                       const std::string& fingerPrint) {
  return Make(POST, Key::ConfirmSMSCode,
              Json::Object({{"code", code}, {"deviceInfo", DeviceInfo(fingerPrint)}, {"phone", phone}}));
}

Request SignInRequests::Register(const std::string& code, const std::string& phone, const std::string& promoCode,
                                 const std::string& fingerPrint) {
  return Make(POST, Key::Register,
              Json::Object({{"code", code},
                            {"deviceInfo", DeviceInfo(fingerPrint)},
                            {"phone", phone},
                            {"promoCode", promoCode.empty() ? Json() : Json(promoCode)}}));
}

Request SignInRequests::ResetPassword(const std::string& email, const std::string& newPassword) {
  return Make(POST, Key::ResetPasswordByEmail, Json::Object({{"password", newPassword}, {"email", email}}));
}

Request SignInRequests::ConfirmResetPasswordCode(const std::string& code) {
  return Make(POST, Key::ConfirmResetPasswordCode, Json::Object({{"code", code}}));
}

Request SignInRequests::GetUnblockCode(const std::string& phone) {
  return Make(POST, Key::ReactivationCode, Json::Object({{"phone", phone}}));
}

Request SignInRequests::UnblockUser(const std::string& code, const std::string& phone, const std::string& fingerPrint) {
  return Make(POST, Key::ReactivateAccount,
              Json::Object({{"code", code}, {"phone", phone}, {"deviceInfo", DeviceInfo(fingerPrint)}}));
}

}  // namespace api
