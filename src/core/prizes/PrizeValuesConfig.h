#pragma once
#include <algorithm>
#include <map>

#include "core/names/PrizeIconType.h"
#include "engine/data/Field.h"

namespace core {

// What each prize is worth, as the remote configuration "prize_value_config" says.
struct PrizeValuesConfig {
  std::map<PrizeIconType, double> sent = field("configValues");
  std::map<PrizeIconType, int> ConfigValues() const {  // whole numbers, cut
    std::map<PrizeIconType, int> values;
    for (auto [prize, value] : sent) values[prize] = static_cast<int>(std::clamp(value, -2147483648.0, 2147483647.0));
    return values;
  }
};

}  // namespace core
