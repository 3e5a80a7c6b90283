#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/vip/Vip.h"

namespace features::vip {

// The VIP club.
struct VipRequests {
  static Request GetSubscriptionPrivilegesAndRules() {
    return Make(GET, {"GetSubscriptionPrivilegesAndRules", "/api/v2/subscription/privileges"});
  }
  static Request ActivateTrialSubscription(const std::string& vipStatus);
  static Request GetProgressVipStatus() {
    return Make(GET, {"VipProgress", "/api/v2/subscription/monthly-activity", nowhere});
  }
  static Request GetProgressPopupVipStatus() {
    return Make(GET, {"VipProgressPopup", "/api/v2/bonuses/progress", nowhere});
  }
};

}  // namespace features::vip
