#include "api/requests/AccountRequests.h"

#include "api/requests/DeviceInfo.h"
#include "api/requests/Make.h"

namespace api {

Request AccountRequests::GetProfile(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetProfile, token, callback);
}

Request AccountRequests::SetEmailSubscription(bool subscribe, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::EmailSubscription, token, callback, Json::Object({{"subscribe", subscribe}}));
}

Request AccountRequests::SetSmsSubscription(bool subscribe, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::SmsSubscription, token, callback, Json::Object({{"subscribe", subscribe}}));
}

Request AccountRequests::ChangePassword(const std::string& oldPassword, const std::string& newPassword,
                                        const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::ChangePassword, token, callback,
              Json::Object({{"newPassword", newPassword}, {"oldPassword", oldPassword}}));
}

Request AccountRequests::BlockUser(const std::string& reason, const std::string& comment, const std::string& token,
                                   AnswerHandler callback) {
  return Make(POST, Key::DeactivateAccount, token, callback, Json::Object({{"reason", reason}, {"comment", comment}}));
}

Request AccountRequests::RegisterChatBotEmail(const std::string& email, const std::string& token,
                                              AnswerHandler callback) {
  return Make(POST, Key::RegisterChatBotEmail, token, callback, Json::Object({{"email", email}}));
}

Request AccountRequests::ConfirmChatBotEmail(const std::string& code, const std::string& token,
                                             AnswerHandler callback) {
  return Make(POST, Key::ConfirmChatBorEmail, token, callback,
              Json::Object({{"code", code}, {"deviceInfo", DeviceInfo()}}));
}

Request AccountRequests::RequestEmailCode(const std::string& email, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::RequestEmailCode, token, callback, Json::Object({{"email", email}}));
}

Request AccountRequests::UpdateEmail(const std::string& code, const std::string& email, const std::string& token,
                                     AnswerHandler callback) {
  return Make(POST, Key::UpdateEmail, token, callback, Json::Object({{"code", code}, {"email", email}}));
}

Request AccountRequests::GetPersonalAgreements(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::PersonalAgreements, token, callback);
}

Request AccountRequests::SendPersonalAgreements(const std::string& token, const Json& data, AnswerHandler callback) {
  return Make(POST, Key::PersonalAgreements, token, callback, data);
}

Request AccountRequests::GetRegistrationDate(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetRegistrationDate, token, callback);
}

Request AccountRequests::GetProfileData(const std::string& token, const Json& body, AnswerHandler callback) {
  return Make(POST, Key::ProfileSettings, token, callback, body);
}

Request AccountRequests::PostResetData(const std::string& token, const std::string& urlPart, AnswerHandler callback) {
  return MakeUrl(POST, PathTo(Key::ProfileSettings, {}) + urlPart, token, callback);
}

Request AccountRequests::GetProfileDataPATCH(const std::string& token, const Json& body, const std::string& urlPart,
                                             AnswerHandler callback) {
  return MakeUrl(PATCH, PathTo(Key::ProfileSettings, {}) + urlPart, token, callback, body);
}

Request AccountRequests::GetChangePATCH(const std::string& token, const std::string& urlPart, AnswerHandler callback) {
  return MakeUrl(PATCH, PathTo(Key::ProfileSettings, {}) + urlPart, token, callback);
}

Request AccountRequests::GetProfileAvatar(const Json& avatar, const std::string& token, AnswerHandler callback) {
  return Make(PATCH, Key::ProfileSettings, token, callback, Json::Object({{"avatar", avatar}}));
}

Request AccountRequests::GetRandomAvatarData(const Json& avatar, const std::string& token, const std::string& urlPart,
                                             AnswerHandler callback) {
  return MakeUrl(PATCH, PathTo(Key::ProfileSettings, {}) + urlPart, token, callback,
                 Json::Object({{"avatar", avatar}}));
}

Request AccountRequests::GetProfileAvatar(const std::string& token, AnswerHandler callback) {
  return Make(PATCH, Key::ProfileSettings, token, callback);
}

Request AccountRequests::ProfileChangeName(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::AvatarSettings, token, callback);
}

Request AccountRequests::UpdateFile(std::vector<HttpPart> formData, const std::string& token, AnswerHandler callback) {
  Request request = Make(POST_UPLOAD, Key::UploadFile, token, callback);
  request->formData = std::move(formData);
  return request;
}

}  // namespace api
