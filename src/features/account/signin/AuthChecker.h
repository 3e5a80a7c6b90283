#pragma once
#include "core/Manager.h"
#include "features/account/Account.h"

namespace features::account {

// Asks a player for an e-mail address when he comes back and has none.
class AuthChecker : public Manager {
 public:
  void OnSignedIn();

  void OnStart() override;

 private:
  void Count();
  bool ShouldAttachEmail() const;
  Routine CheckLoginCount();
  Routine check;
};

}  // namespace features::account
