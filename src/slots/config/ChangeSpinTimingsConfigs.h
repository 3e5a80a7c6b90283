#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace slots {

// Spin times that the remote configuration sets for a game.
struct ChangeSpinTimingsConfig {
  std::string gameName = field("gameName");
  float pureSpinTime = field("pureSpinTime");
  float startReelDelay = field("startReelDelay");
  float stopReelDelay = field("stopReelDelay");
};

struct ChangeSpinTimingsConfigs {
  std::vector<ChangeSpinTimingsConfig> configs = field("changeSpinTimeGames");
};

}  // namespace slots
