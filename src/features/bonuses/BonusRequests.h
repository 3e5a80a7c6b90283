#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/bonuses/Bonuses.h"

namespace features::bonuses {

// Bonus money.
struct BonusRequests : Builders {
  static Request PostBonusCreate(long long ruleId) { return Once(Make(POST, Key::BonusesAccountsCreate, {ruleId})); }
  static Request PostBonusFinish(long long bonusId);
};

}  // namespace features::bonuses
