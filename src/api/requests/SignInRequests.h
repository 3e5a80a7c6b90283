#pragma once
#include <string>

#include "api/requests/Make.h"

namespace api {

// Who the player is: anonymous, signed in by phone or mail, new, or back after a pause.
struct SignInRequests {
  static constexpr Route authentication{"Authenticate", "/api/v2/auth"};
  static constexpr Route refresh{"RefreshAccessToken", "/api/v2/auth/refresh"};
  static constexpr Route registration{"Register", "/api/v2/register"};

  // Whether the casino says with this answer to a refresh that the player's session is over. Whatever else is said, by
  // whoever stands before the casino, only means "not now".
  static bool EndsSession(const ReqEvtArgs& answer);

  // Anonymous, and after a pause. Both tell once that the client was installed or updated.
  static Request AuthMessage(AnswerHandler callback, const std::string& fingerPrint);
  static Request RefreshToken(const std::string& accessToken, const std::string& refreshToken, AnswerHandler callback,
                              const std::string& fingerPrint);
  static Request RegisterInstall();
  static Request AttributionData(const Json& data);
  static Request Login(const std::string& email, const std::string& password, const std::string& fingerPrint);
  static Request RequestCode(const std::string& phone);
  static Request ConfirmSMSCode(const std::string& code, const std::string& phone, const std::string& fingerPrint);
  static Request Register(const std::string& code, const std::string& phone, const std::string& promoCode,
                          const std::string& fingerPrint);
  static Request ResetPassword(const std::string& email, const std::string& newPassword);
  static Request ConfirmResetPasswordCode(const std::string& code);
  static Request GetUnblockCode(const std::string& phone);
  static Request UnblockUser(const std::string& code, const std::string& phone, const std::string& fingerPrint);
};

}  // namespace api
