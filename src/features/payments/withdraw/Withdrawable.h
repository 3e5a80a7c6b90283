#pragma once
#include <optional>

#include "engine/ui/Text.h"
#include "features/payments/records/PayOutTransactionData.h"

namespace features::payments {

// What the player can withdraw now: his balance together with the withdrawals that a new one would cancel, but no more
// than is left of the month's limit.
struct Withdrawable {
  std::optional<Decimal> monthLeft;  // nothing: no limit
  Decimal waiting;                   // in withdrawals that a new one replaces
  static Withdrawable By(const PayOutTransactionListData& books, const Decimal& monthLimit);
  Decimal Most() const;
  // Says whether the balance or the month's limit is the reason, and what of the sum in the top panel is bonus money.
  void Show(Text* text) const;
  void ShowWaiting(Text* text) const;  // and that a new withdrawal replaces the one that waits
};

}  // namespace features::payments
