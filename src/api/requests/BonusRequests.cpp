#include "api/requests/BonusRequests.h"

#include "core/names/RequestKey.h"

namespace api {

Request BonusRequests::PostBonusFinish(long long bonusId) {
  return Once(MakePart(POST, Key::BonusesAccountsFinish, {bonusId, "cancel"}));
}

Request BonusRequests::ActivateTrialSubscription(const std::string& vipStatus) {
  return Once(Make(POST, Key::ActivateTrialSubscription, Json::Object({{"vipStatus", vipStatus}})));
}

}  // namespace api
