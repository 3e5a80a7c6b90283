#include "features/bonuses/BonusRequests.h"

namespace features::bonuses {

Request BonusRequests::PostBonusFinish(long long bonusId) {
  return Once(Make(POST, {"BonusesAccountsFinish", "/api/v2/bonus-money/{0}/cancel"}, {bonusId}));
}

}  // namespace features::bonuses
