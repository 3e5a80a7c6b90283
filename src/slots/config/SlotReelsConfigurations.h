#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Layers.h"

namespace slots {

// The strips of a game by the names of their sets: games/<id>/strips.json, one array of ids a reel.
class SlotReelsConfigurations {
 public:
  void Init(const std::string& path);
  std::vector<int> GetReelConfig(const std::string& configName, int index) const;  // empty for what isn't there
  bool Has(const std::string& configName) const { return reelsConfig.contains(configName); }

 private:
  std::map<std::string, std::vector<std::vector<int>>> reelsConfig;
};

}  // namespace slots
