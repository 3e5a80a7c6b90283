#pragma once
#include "api/RequestInfo.h"

namespace api {

// Who the player is: anonymous, signed in by phone or mail, new, or back after a pause.
struct SignInRequests {
  // Anonymous, and after a pause. Both tell once that the client was installed or updated.
  static Request AuthMessage(AnswerHandler callback, const std::string& fingerPrint);
  static Request RefreshToken(const std::string& accessToken, const std::string& refreshToken, AnswerHandler callback,
                              const std::string& fingerPrint);
  static Request RegisterInstall(const std::string& token, AnswerHandler callback = {});
  static Request AttributionData(const Json& data, const std::string& token, AnswerHandler callback = {});
  static Request Login(const std::string& email, const std::string& password, const std::string& token,
                       const std::string& fingerPrint, AnswerHandler callback = {});
  static Request RequestCode(const std::string& phone, const std::string& token, AnswerHandler callback = {});
  static Request ConfirmSMSCode(const std::string& code, const std::string& phone, const std::string& token,
                                const std::string& fingerPrint, AnswerHandler callback = {});
  static Request Register(const std::string& code, const std::string& phone, const std::string& promoCode,
                          const std::string& token, const std::string& fingerPrint, AnswerHandler callback = {});
  static Request ResetPassword(const std::string& email, const std::string& newPassword, const std::string& token,
                               AnswerHandler callback = {});
  static Request ConfirmResetPasswordCode(const std::string& code, const std::string& token,
                                          AnswerHandler callback = {});
  static Request GetUnblockCode(const std::string& phone, const std::string& token, AnswerHandler callback = {});
  static Request UnblockUser(const std::string& code, const std::string& phone, const std::string& token,
                             const std::string& fingerPrint, AnswerHandler callback = {});
};

}  // namespace api
