#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Layers.h"

namespace slots {

// The strips of a game: games/<id>/strips.json. Each set has a name, and a list of symbols for each reel.
class SlotReelsConfigurations {
 public:
  void Init(const std::string& path);
  std::vector<int> GetReelConfig(const std::string& configName, int index) const;  // empty if there is no such strip
  bool Has(const std::string& configName) const { return reelsConfig.contains(configName); }

 private:
  std::map<std::string, std::vector<std::vector<int>>> reelsConfig;
};

}  // namespace slots
