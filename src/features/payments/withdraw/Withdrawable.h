#pragma once
#include <optional>

#include "engine/ui/Text.h"
#include "features/payments/Payments.h"

namespace features::payments {

// What the player can take out now: his balance with what comes back to it, or what is left of the month's limit,
// whichever is less.
struct Withdrawable {
  std::optional<Decimal> monthLeft;  // nothing: no limit
  Decimal waiting;                   // in withdrawals that a new one replaces
  Decimal Most() const;
  void Show(Text* text) const;  // and why it isn't more
};

}  // namespace features::payments
