#pragma once
#include "engine/scene/Component.h"
#include "features/account/Account.h"

namespace features::account {

// Asks a player for an e-mail address when he comes back and has none. Found in the registry.
class AuthChecker : public Component {
 public:
  void OnSignedIn();

  void OnCreate() override;
  void OnStart() override;

 private:
  void Count();
  bool ShouldAttachEmail() const;
  Routine CheckLoginCount();
  Routine check;
};

}  // namespace features::account
