#include "api/requests/AccountRequests.h"

#include "api/requests/DeviceInfo.h"
#include "core/names/RequestKey.h"

namespace api {

Request AccountRequests::SetEmailSubscription(bool subscribe) {
  return Make(POST, Key::EmailSubscription, Json::Object({{"subscribe", subscribe}}));
}

Request AccountRequests::SetSmsSubscription(bool subscribe) {
  return Make(POST, Key::SmsSubscription, Json::Object({{"subscribe", subscribe}}));
}

Request AccountRequests::BlockUser(const std::string& reason, const std::string& comment) {
  return Make(POST, Key::DeactivateAccount, Json::Object({{"reason", reason}, {"comment", comment}}));
}

Request AccountRequests::PostResetData(const std::string& urlPart) {
  return MakeUrl(POST, PathTo(Key::ProfileSettings, {}) + urlPart);
}

Request AccountRequests::GetProfileDataPATCH(const Json& body, const std::string& urlPart) {
  return MakeUrl(PATCH, PathTo(Key::ProfileSettings, {}) + urlPart, body);
}

Request AccountRequests::GetChangePATCH(const std::string& urlPart) {
  return MakeUrl(PATCH, PathTo(Key::ProfileSettings, {}) + urlPart);
}

Request AccountRequests::GetProfileAvatar(const Json& avatar) {
  return Make(PATCH, Key::ProfileSettings, Json::Object({{"avatar", avatar}}));
}

Request AccountRequests::GetRandomAvatarData(const Json& avatar, const std::string& urlPart) {
  return MakeUrl(PATCH, PathTo(Key::ProfileSettings, {}) + urlPart, Json::Object({{"avatar", avatar}}));
}

Request AccountRequests::UpdateFile(std::vector<HttpPart> formData) {
  Request request = Make(POST_UPLOAD, Key::UploadFile);
  request->formData = std::move(formData);
  return request;
}

}  // namespace api
