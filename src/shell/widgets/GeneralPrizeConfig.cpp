/*
 * Looks up prize entries by type for the getters, and lets a map overwrite what they are worth. An
 * unknown type is logged and answered with the None entry, or with a default one if the list lacks
 * that.
 */
#include "shell/widgets/GeneralPrizeConfig.h"

#include "engine/base/Log.h"

namespace shell {

void GeneralPrizeConfig::SetValues(const std::map<PrizeIconType, int>& prizeValue) {
  for (PrizeConfig& one : prizeConfig) {
    if (auto found = prizeValue.find(one.Type); found != prizeValue.end()) one.ValuePrize = found->second;
    else MQLogger::LogError("Can't Find Prize to Set Value for Type " + NameOf(one.Type));
  }
}

const PrizeConfig& GeneralPrizeConfig::Find(PrizeIconType type) const {
  auto found = std::ranges::find(prizeConfig, type, &PrizeConfig::Type);
  if (found != prizeConfig.end()) return *found;
  MQLogger::LogError("Can't Find Sprite by Type " + NameOf(type));
  found = std::ranges::find(prizeConfig, PrizeIconType::None, &PrizeConfig::Type);
  // Static, as the caller gets a reference that outlives this call.
  static const PrizeConfig none = Default<PrizeConfig>();
  return found == prizeConfig.end() ? none : *found;
}

}  // namespace shell
