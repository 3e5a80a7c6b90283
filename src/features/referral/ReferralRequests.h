/*
 * Builds the requests about the referral code and its statistics; sending them and reading the
 * answers is left to callers such as ReferralProxy.
 */
#pragma once
#include "api/requests/Make.h"
#include "features/referral/Referral.h"

namespace features::referral {

// Friends who were brought along.
struct ReferralRequests {
  static Request GetReferralCode() { return Make(GET, {"GetReferralCode", "/api/v2/referral"}); }
  static Request GenerateReferralCode() { return Make(GET, {"GenerateReferralCode", "/api/v2/referral/code"}); }
  static Request GetReferralStatistics(int page, int size);
};

}  // namespace features::referral
