#pragma once
#include <functional>

#include "api/Asking.h"
#include "features/vip/UserSubscriptionPrivilegesData.h"
#include "features/vip/VipProgressData.h"

namespace features::vip {

// Asks for what the VIP club says of the player. Every answer is told, a refused or lost one by `fail`.
class UserSubscriptionProxy : public Owner {
 public:
  using Action = std::function<void()>;

  void RequestPrivileges(std::function<void(const UserSubscriptionPrivilegesData&)> success, Action fail = {});
  void GetProgressVipStatus(std::function<void(const VipStatusProgressData&)> success, Action fail = {});
  void GetProgressPopupVipStatus(std::function<void(const VipStatusPopupProgressData&)> success, Action fail = {});
};

}  // namespace features::vip
