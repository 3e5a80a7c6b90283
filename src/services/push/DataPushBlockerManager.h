#pragma once
#include "core/Manager.h"

namespace services {

// Silences data pushes while the player is in a battle.
class DataPushBlockerManager : public Manager {
 public:
  void SetBlockPush(bool isBlocked) { isBlockedPush = isBlocked; }
  bool IsBlockedPush() const { return isBlockedPush; }

 private:
  bool isBlockedPush = false;
};

}  // namespace services
