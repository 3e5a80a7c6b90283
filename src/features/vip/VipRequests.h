#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/vip/Vip.h"

namespace features::vip {

// The VIP club.
struct VipRequests : Builders {
  static Request GetSubscriptionPrivilegesAndRules() { return Make(GET, Key::GetSubscriptionPrivilegesAndRules); }
  static Request ActivateTrialSubscription(const std::string& vipStatus);
  static Request GetProgressVipStatus() { return Make(GET, Key::VipProgress); }
  static Request GetProgressPopupVipStatus() { return Make(GET, Key::VipProgressPopup); }
};

}  // namespace features::vip
