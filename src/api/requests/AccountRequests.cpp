/*
 * Builds account requests that carry a body, form parts or a path put together at run time. Each
 * function names its route on the spot and leaves the rest to `Make`. Several share the name
 * "ProfileSettings" and differ in verb, path ending or body.
 */
#include "api/requests/AccountRequests.h"

#include "api/requests/DeviceInfo.h"

namespace api {

Request AccountRequests::SetEmailSubscription(bool subscribe) {
  // One path serves both on and off; the flag in the body decides.
  return Make(POST, {"EmailSubscription", "/api/v2/profile/emailSubscription"},
              Json::Object({{"subscribe", subscribe}}));
}

Request AccountRequests::SetSmsSubscription(bool subscribe) {
  return Make(POST, {"SmsSubscription", "/api/v2/profile/smsSubscription"}, Json::Object({{"subscribe", subscribe}}));
}

Request AccountRequests::BlockUser(const std::string& reason, const std::string& comment) {
  return Make(POST, {"DeactivateAccount", "/api/v2/profile/deactivate"},
              Json::Object({{"reason", reason}, {"comment", comment}}));
}

Request AccountRequests::PostResetData(const std::string& urlPart) {
  // `urlPart` is joined on as it stands, so it brings its own slash: "/reset" gives
  // "/api/v2/profile/settings/reset".
  return Make(POST, {"ProfileSettings", "/api/v2/profile/settings" + urlPart});
}

Request AccountRequests::GetProfileDataPATCH(const Json& body, const std::string& urlPart) {
  return Make(PATCH, {"ProfileSettings", "/api/v2/profile/settings" + urlPart}, body);
}

Request AccountRequests::GetChangePATCH(const std::string& urlPart) {
  return Make(PATCH, {"ProfileSettings", "/api/v2/profile/settings" + urlPart});
}

Request AccountRequests::GetProfileAvatar(const Json& avatar) {
  return Make(PATCH, {"ProfileSettings", "/api/v2/profile/settings"}, Json::Object({{"avatar", avatar}}));
}

Request AccountRequests::GetRandomAvatarData(const Json& avatar, const std::string& urlPart) {
  // With an empty `urlPart` this is the same request as `GetProfileAvatar` with an avatar.
  return Make(PATCH, {"ProfileSettings", "/api/v2/profile/settings" + urlPart}, Json::Object({{"avatar", avatar}}));
}

Request AccountRequests::UpdateFile(std::vector<HttpPart> formData) {
  Request request = Make(POST_UPLOAD, {"UploadFile", "/api/v2/agreements/uploadFile"});
  // The parts are added afterwards, since `Make` is given only the verb and the route here; moving
  // them spares a copy.
  request->formData = std::move(formData);
  return request;
}

}  // namespace api
