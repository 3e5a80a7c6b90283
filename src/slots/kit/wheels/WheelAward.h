#pragma once
#include "slots/kit/round/SpinFeature.h"
#include "slots/kit/wheels/WheelScreen.h"

namespace slots {

// Free spins that a wheel draws: it turns before the popup that tells them. What stands on its sectors says the game's
// game.json, for the base game and for a running series: "wheel": {"base": [8, 10, …], "free": [3, 5, …]}.
class WheelAward : public SpinFeature {
 public:
  WheelAward() : SpinFeature(When::BeforeFreeSpins) {}
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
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
