#pragma once
#include "api/requests/Make.h"
#include "features/bonuses/Bonuses.h"

namespace features::bonuses {

// Bonus money.
struct BonusRequests {
  static Request GetRules() { return Make(GET, {"BonusesRules", "/api/v2/bonus-money/rules"}); }
  static Request GetAccounts() { return Make(GET, {"BonusesRoot", "/api/v2/bonus-money"}); }
  static Request PostBonusCreate(long long ruleId) {
    return Once(Make(POST, {"BonusesAccountsCreate", "/api/v2/bonus-money/create/{0}"}, {ruleId}));
  }
  static Request PostBonusFinish(long long bonusId);
};

}  // namespace features::bonuses
