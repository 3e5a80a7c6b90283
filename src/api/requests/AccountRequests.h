#pragma once
#include "api/RequestInfo.h"

namespace api {

// The player's profile, public face and consents.
struct AccountRequests {
  static Request GetProfile(const std::string& token, AnswerHandler callback = {});
  static Request SetEmailSubscription(bool subscribe, const std::string& token, AnswerHandler callback = {});
  static Request SetSmsSubscription(bool subscribe, const std::string& token, AnswerHandler callback = {});
  static Request ChangePassword(const std::string& oldPassword, const std::string& newPassword,
                                const std::string& token, AnswerHandler callback = {});
  static Request BlockUser(const std::string& reason, const std::string& comment, const std::string& token,
                           AnswerHandler callback = {});
  static Request RegisterChatBotEmail(const std::string& email, const std::string& token, AnswerHandler callback = {});
  static Request ConfirmChatBotEmail(const std::string& code, const std::string& token, AnswerHandler callback = {});
  static Request RequestEmailCode(const std::string& email, const std::string& token, AnswerHandler callback = {});
  static Request UpdateEmail(const std::string& code, const std::string& email, const std::string& token,
                             AnswerHandler callback = {});
  static Request GetPersonalAgreements(const std::string& token, AnswerHandler callback = {});
  static Request SendPersonalAgreements(const std::string& token, const Json& data, AnswerHandler callback = {});
  static Request GetRegistrationDate(const std::string& token, AnswerHandler callback = {});
  static Request UpdateFile(std::vector<HttpPart> formData, const std::string& token, AnswerHandler callback = {});
  // The public profile. `urlPart` says which of its settings: "/sex", "/first_name", "/avatar", "/reset".
  static Request GetProfileData(const std::string& token, const Json& body, AnswerHandler callback = {});
  static Request PostResetData(const std::string& token, const std::string& urlPart, AnswerHandler callback = {});
  static Request GetProfileDataPATCH(const std::string& token, const Json& body, const std::string& urlPart,
                                     AnswerHandler callback = {});
  static Request GetChangePATCH(const std::string& token, const std::string& urlPart, AnswerHandler callback = {});
  static Request GetProfileAvatar(const Json& avatar, const std::string& token, AnswerHandler callback = {});
  static Request GetRandomAvatarData(const Json& avatar, const std::string& token, const std::string& urlPart,
                                     AnswerHandler callback = {});
  static Request GetProfileAvatar(const std::string& token, AnswerHandler callback = {});
  static Request ProfileChangeName(const std::string& token, AnswerHandler callback = {});
};

}  // namespace api
