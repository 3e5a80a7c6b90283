#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace services {

// Tells the casino where to send pushes for a signed-in player.
class PushTokens : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 private:
  void TokenReceived(std::string token);
  void OnDemoUpdated(bool isDemo);
  void SendToken();
  Routine GetToken();

  std::string pushToken;
  Routine asking;
};

}  // namespace services
