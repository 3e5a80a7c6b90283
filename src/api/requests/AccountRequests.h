/*
 * Names the account requests and builds the simpler ones in place. No state is kept between the
 * calls, so they need no order. Routes are compared by name alone, and "ProfileSettings" is shared
 * by several requests, so that name doesn't tell which of them an answer belongs to.
 */
#pragma once
#include <string>
#include <vector>

#include "api/requests/Make.h"

namespace api {

// The player's profile, public face and consents.
struct AccountRequests {
  // A constant of its own, so that an answer's route can be compared with it; the other routes are
  // written where they are used.
  static constexpr Route profile{"GetProfile", "/api/v2/profile"};

  static Request GetProfile() { return Make(GET, profile); }
  static Request SetEmailSubscription(bool subscribe);
  static Request SetSmsSubscription(bool subscribe);
  static Request BlockUser(const std::string& reason, const std::string& comment);
  static Request GetClosedTransactionsCount() {
    // The general path is `nowhere` and the third value is the path for Nigeria, so only that
    // market has this request.
    return Make(GET, {"GetClosedTransactionsCount", nowhere, "/api/v2/payments/purchase/transactions/count"});
  }
  static Request GetRegistrationDate() {
    return Make(GET, {"GetRegistrationDate", nowhere, "/api/v2/profile/registrationDate"});
  }
  static Request UpdateFile(std::vector<HttpPart> formData);
  // The public profile. `urlPart` says which of its settings: "/sex", "/first_name", "/avatar", "/reset".
  static Request GetProfileData(const Json& body) {
    return Make(POST, {"ProfileSettings", "/api/v2/profile/settings"}, body);
  }
  static Request PostResetData(const std::string& urlPart);
  static Request GetProfileDataPATCH(const Json& body, const std::string& urlPart);
  static Request GetChangePATCH(const std::string& urlPart);
  static Request GetProfileAvatar(const Json& avatar);
  static Request GetRandomAvatarData(const Json& avatar, const std::string& urlPart);
  // Unlike the overload that takes an avatar, this sends no body.
  static Request GetProfileAvatar() { return Make(PATCH, {"ProfileSettings", "/api/v2/profile/settings"}); }
  static Request ProfileChangeName() { return Make(POST, {"AvatarSettings", "/api/v2/profile/settings/avatar"}); }
};

}  // namespace api
