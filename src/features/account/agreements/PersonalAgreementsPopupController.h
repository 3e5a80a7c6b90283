#pragma once
#include <functional>

#include "core/Manager.h"
#include "features/account/agreements/PopupPersonalData.h"

namespace features::account {

// Asks for the consents that the player must give, and then for those that the casino would like to have.
class PersonalAgreementsPopupController : public Manager {
 public:
  void ShowAgreementPopups();

 private:
  void ShowBinding();
  void ShowAdditional();
  void Send(const Choice& choice, std::function<void()> success = [] {}, std::function<void()> again = {});
};

}  // namespace features::account
