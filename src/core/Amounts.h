#pragma once
#include <cmath>

#include "engine/Layers.h"
#include "engine/base/Decimal.h"

namespace core {

// For amounts that were 32-bit numbers on their way: 0.1 may come as 0.10000000149011612.
inline bool IsNear(const Decimal& a, const Decimal& b, double within) { return std::abs((a - b).ToDouble()) < within; }

// 49.99 may come as 49.990001678466797, and what he paid is looked for by it.
inline Decimal InCents(const Decimal& amount) { return amount.Rounded(2); }
// 300000.49 comes as 300000.5.
inline bool IsSame32Bit(const Decimal& a, const Decimal& b) {
  return static_cast<float>(a.ToDouble()) == static_cast<float>(b.ToDouble());
}

}  // namespace core
