#include "features/bonuses/BonusRequests.h"

namespace features::bonuses {

Request BonusRequests::PostBonusFinish(long long bonusId) {
  return Once(MakePart(POST, Key::BonusesAccountsFinish, {bonusId, "cancel"}));
}

}  // namespace features::bonuses
