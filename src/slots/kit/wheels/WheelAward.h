#pragma once
#include "slots/kit/round/FreeSpinAward.h"
#include "slots/kit/wheels/WheelScreen.h"

namespace slots {

// Free spins that a wheel draws: it turns between the scatters and the popup. What stands on its sectors says the game's
// game.json, for the base game and for a running series: "wheel": {"base": [8, 10, …], "free": [3, 5, …]}.
class WheelAward : public FreeSpinAward {
 public:
  void DestroyGame() override;

 protected:
  Routine CoFirstAward() override;
  Routine CoAdditionalAward() override;

 private:
  Routine CoWheel(bool isStarted);

  struct Wheel {
    std::vector<int> base = field("base"), free = field("free");
  };
  struct Game {
    Wheel wheel = field("wheel");
  };
  Asset<Game> sectors = field("game");
  Ref<WheelScreen> wheel = field("wheel");
};

}  // namespace slots
