#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "slots/kit/round/SpinFeature.h"
#include "slots/kit/wheels/WheelScreen.h"

namespace slots {

// Free spins that a wheel draws: it turns before the popup that tells them. Its sectors are "base" and, for a running
// series, "free" in "wheel" of game.json.
class WheelAward : public SpinFeature {
 public:
  WheelAward() : SpinFeature(When::BeforeFreeSpins) {}
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  Ref<WheelScreen> wheel = field("wheel");
  Ref<Text> words = field("words");  // beside the wheel: `more` where it adds to a series
  std::string more = field("more");
};

}  // namespace slots
