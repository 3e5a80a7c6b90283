#pragma once
#include "core/Names.h"
#include "models/lobby/LobbyGameInfo.h"

namespace models {

// What is closed to the player's VIP status. Without one in the registry, nothing is.
class IVipManager {
 public:
  virtual ~IVipManager() = default;
  virtual bool IsGameLockedForVipStatus(const LobbyGameInfo* game) const = 0;
  virtual bool IsPageLockedForVipStatus(PageId page) const = 0;
  virtual PageId LastAddedPageId() const { return {}; }  // of the last game that the status opened

  Event<VipStatus> VIPChanged;
};

}  // namespace models
