#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"

namespace api {

// The player's profile, public face and consents.
struct AccountRequests : Builders {
  static Request GetProfile() { return Make(GET, Key::GetProfile); }
  static Request SetEmailSubscription(bool subscribe);
  static Request SetSmsSubscription(bool subscribe);
  static Request BlockUser(const std::string& reason, const std::string& comment);
  static Request GetClosedTransactionsCount() { return Make(GET, Key::GetClosedTransactionsCount); }
  static Request GetRegistrationDate() { return Make(GET, Key::GetRegistrationDate); }
  static Request UpdateFile(std::vector<HttpPart> formData);
  // The public profile. `urlPart` says which of its settings: "/sex", "/first_name", "/avatar", "/reset".
  static Request GetProfileData(const Json& body) { return Make(POST, Key::ProfileSettings, body); }
  static Request PostResetData(const std::string& urlPart);
  static Request GetProfileDataPATCH(const Json& body, const std::string& urlPart);
  static Request GetChangePATCH(const std::string& urlPart);
  static Request GetProfileAvatar(const Json& avatar);
  static Request GetRandomAvatarData(const Json& avatar, const std::string& urlPart);
  static Request GetProfileAvatar() { return Make(PATCH, Key::ProfileSettings); }
  static Request ProfileChangeName() { return Make(POST, Key::AvatarSettings); }
};

}  // namespace api
