#include "slots/config/SlotReelsConfigurations.h"

#include "engine/data/Assets.h"
#include "engine/data/Field.h"

namespace slots {

void SlotReelsConfigurations::Init(const std::string& path) {
  std::string name = path.substr(0, path.find(".json"));
  reelsConfig.clear();
  if (!FindAssetFile(name + ".json")) return;
  if (auto json = ReadDataFile(name + ".json")) reelsConfig = ReadValue<decltype(reelsConfig)>(*json);
}

std::vector<int> SlotReelsConfigurations::GetReelConfig(const std::string& configName, int index) const {
  auto set = reelsConfig.find(configName);
  if (set == reelsConfig.end() || index < 0 || index >= static_cast<int>(set->second.size())) return {};
  return set->second[index];
}

}  // namespace slots
