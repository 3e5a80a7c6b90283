#include "features/vip/VipRequests.h"

namespace features::vip {

Request VipRequests::ActivateTrialSubscription(const std::string& vipStatus) {
  return Once(Make(POST, Key::ActivateTrialSubscription, Json::Object({{"vipStatus", vipStatus}})));
}

}  // namespace features::vip
