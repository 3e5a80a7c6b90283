/*
 * Builds the POST that activates a trial subscription, wrapped in `Once`, with `vipStatus` in a
 * JSON body.
 */
#include "api/requests/BonusRequests.h"

#include "core/names/RequestKey.h"

namespace api {

Request BonusRequests::ActivateTrialSubscription(const std::string& vipStatus) {
  return Once(Make(POST, Key::ActivateTrialSubscription, Json::Object({{"vipStatus", vipStatus}})));
}

}  // namespace api
