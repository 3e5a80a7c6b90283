#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/account/Account.h"

namespace features::account {

// What a player changes about himself, and his great wins.
struct ProfileRequests {
  static Request GetTurboGameReplays(const std::string& lastGameTs);
  static Request ChangePassword(const std::string& oldPassword, const std::string& newPassword);
  static Request RegisterChatBotEmail(const std::string& email);
  static Request ConfirmChatBotEmail(const std::string& code);
  static Request RequestEmailCode(const std::string& email);
  static Request UpdateEmail(const std::string& code, const std::string& email);
  static Request GetPersonalAgreements() { return Make(GET, {"PersonalAgreements", "/api/v2/agreements"}); }
  static Request SendPersonalAgreements(const Json& data) {
    return Make(POST, {"PersonalAgreements", "/api/v2/agreements"}, data);
  }
};

}  // namespace features::account
