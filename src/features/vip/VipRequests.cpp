#include "features/vip/VipRequests.h"

namespace features::vip {

Request VipRequests::ActivateTrialSubscription(const std::string& vipStatus) {
  return Once(Make(POST, {"ActivateTrialSubscription", "/api/v2/subscription/trial"},
                   Json::Object({{"vipStatus", vipStatus}})));
}

}  // namespace features::vip
