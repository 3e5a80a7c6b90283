#include "features/referral/ReferralRequests.h"

namespace features::referral {

Request ReferralRequests::GetReferralStatistics(int page, int size) {
  return Make(POST, Key::GetReferralStatistics, Json::Object({{"page", page}, {"size", size}}));
}

}  // namespace features::referral
