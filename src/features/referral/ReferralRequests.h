#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/referral/Referral.h"

namespace features::referral {

// Friends who were brought along.
struct ReferralRequests : Builders {
  static Request GetReferralCode() { return Make(GET, Key::GetReferralCode); }
  static Request GenerateReferralCode() { return Make(GET, Key::GenerateReferralCode); }
  static Request GetReferralStatistics(int page, int size);
};

}  // namespace features::referral
