#pragma once
#include "api/Asking.h"
#include "engine/base/Decimal.h"
#include "features/payments/Payments.h"

namespace features::payments {

// Whether a player who has just taken money out may be invited to rate the client: the casino says from which sum on.
class RateUsProxy : public Owner {
 public:
  void UpdateRateUsStatus(const Decimal& withdrawAmount);
  Event<bool> RateUsStatusUpdated;

 private:
  Question question{this};
};

}  // namespace features::payments
