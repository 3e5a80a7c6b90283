#pragma once
#include "engine/base/Decimal.h"

namespace play {

// Also 0.1 and 0.10000000149011612, as casinos write it that count with short numbers.
inline bool IsSameBet(const engine::Decimal& a, const engine::Decimal& b) {
  auto shortened = [](const engine::Decimal& bet) { return engine::Decimal(static_cast<float>(bet.ToDouble())); };
  return a == b || shortened(a) == shortened(b);
}

}  // namespace play
