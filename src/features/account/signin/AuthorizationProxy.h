#pragma once
#include <functional>
#include <string>

#include "api/Asking.h"
#include "api/ServerErrorConverter.h"
#include "features/account/Account.h"

namespace features::account {

// Why the casino said no: the reason where a page acts on it, and a sentence for the player.
struct Refusal {
  ServerError error = ServerError::UNDEFINED;
  std::string term = "SomethingGoesWrong";
  bool isLost = false;       // nobody knows whether it was done
  bool hasFailed = false;    // the casino itself: it isn't about what he typed
  bool isExplained = false;  // the casino named a reason, or has failed
};
Refusal ReadRefusal(const ReqEvtArgs& answer);

// Everything that is asked around signing in. Refusals come back to whoever asked, who says them where the player
// looks. When the answer to a change gets lost, what the casino knows by then says whether it was made.
class AuthorizationProxy : public Owner {
 public:
  using Success = std::function<void()>;
  using Fail = std::function<void(Refusal)>;

  void RequestCode(const std::string& phoneNumber, Success success, Fail error) const;
  void ConfirmCode(const std::string& code, const std::string& phone, Success success, Fail error) const;
  void Login(const std::string& email, const std::string& pass, Success success, Fail error) const;
  void Register(const std::string& code, const std::string& phone, const std::string& promoCode, Success success,
                Fail error) const;
  void RegisterInstall(Success success) const;
  void ResetPassword(const std::string& email, const std::string& newPass, Success success, Fail error) const;
  void ConfirmResetPassword(const std::string& code, Success success, Fail error) const;
  void ChangePassword(const std::string& oldPass, const std::string& newPass, Success success, Fail error) const;
  void GetUnblockCode(const std::string& phone, Success success, Fail error) const;
  void UnblockAccount(const std::string& code, const std::string& phone, Success success, Fail error) const;
  void RequestEmailCode(const std::string& email, Success success, Fail error) const;
  void AttachEmail(const std::string& code, const std::string& email, Success success, Fail error) const;

 private:
  void Ask(Request request, Success success, Fail error) const;
  void Enter(Request request, Success success, Fail error) const;  // the answer must let the player in
};

}  // namespace features::account
