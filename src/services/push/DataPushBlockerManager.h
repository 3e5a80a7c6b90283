#pragma once
#include "engine/scene/Component.h"

namespace services {

// Silences data pushes while the player is in a battle.
class DataPushBlockerManager : public Component {
 public:
  void SetBlockPush(bool isBlocked) { isBlockedPush = isBlocked; }
  bool IsBlockedPush() const { return isBlockedPush; }

  void OnCreate() override;

 private:
  bool isBlockedPush = false;
};

}  // namespace services
