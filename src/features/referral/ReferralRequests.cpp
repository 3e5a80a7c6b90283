/*
 * Builds the POST request for one page of the referral statistics, with page and size in its JSON
 * body.
 */
#include "features/referral/ReferralRequests.h"

namespace features::referral {

Request ReferralRequests::GetReferralStatistics(int page, int size) {
  return Make(POST, {"GetReferralStatistics", "/api/v2/referral/statistics"},
              Json::Object({{"page", page}, {"size", size}}));
}

}  // namespace features::referral
