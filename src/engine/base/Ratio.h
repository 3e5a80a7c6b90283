#pragma once
#include <algorithm>

#include "engine/base/Decimal.h"

namespace engine {

// Which share of a whole is there, from 0 to 1. Servers name both: a whole of 0 gives 0.
inline float Ratio(double part, double whole) {
  return whole > 0 ? static_cast<float>(std::clamp(part / whole, 0.0, 1.0)) : 0;
}
inline float Ratio(const Decimal& part, const Decimal& whole) { return Ratio(part.ToDouble(), whole.ToDouble()); }

}  // namespace engine
