#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"

namespace api {

// The piggy bank, bonus money and the VIP club.
struct BonusRequests : Builders {
  static Request GetSubscriptionPrivilegesAndRules() { return Make(GET, Key::GetSubscriptionPrivilegesAndRules); }
  static Request ActivateTrialSubscription(const std::string& vipStatus);
  static Request GetProgressVipStatus() { return Make(GET, Key::VipProgress); }
  static Request GetProgressPopupVipStatus() { return Make(GET, Key::VipProgressPopup); }
};

}  // namespace api
