#pragma once
#include <vector>

#include "engine/data/Field.h"

namespace play {

struct Bet;

// Whether two bets are the same. Some answers contain rounding errors: 0.10000000149011612 is 0.1.
inline bool IsSameBet(const engine::Decimal& a, const engine::Decimal& b) {
  auto shortened = [](const engine::Decimal& bet) { return engine::Decimal(static_cast<float>(bet.ToDouble())); };
  return a == b || shortened(a) == shortened(b);
}

// The bet of a play that has cost `paid`: less than that if its input says that a bonus was bought. 0: none of them.
Decimal BetOf(const std::vector<Bet>& bets, Decimal paid, const Json& input);

}  // namespace play
