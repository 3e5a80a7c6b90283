#pragma once
#include "engine/scene/Component.h"

namespace services {

// Tells the player, once he is let in, that the phone lacks services without which the client can't go on.
class HMSCheck : public Component {
 public:
  void OnStart() override { Check(); }

 private:
  Routine Check();
};

}  // namespace services
