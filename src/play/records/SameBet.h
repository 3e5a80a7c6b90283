#pragma once
#include "engine/base/Decimal.h"

namespace play {

// Whether two bets are the same. Some answers contain rounding errors: 0.10000000149011612 is 0.1.
inline bool IsSameBet(const engine::Decimal& a, const engine::Decimal& b) {
  auto shortened = [](const engine::Decimal& bet) { return engine::Decimal(static_cast<float>(bet.ToDouble())); };
  return a == b || shortened(a) == shortened(b);
}

}  // namespace play
