#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace games::brastow {
using namespace engine;

// Lives behind the reels: swims to a place of its own, rests there, swims on. High up it lets out some bubbles. Its
// picture looks to the left.
class Fish : public Component {
 public:
  void OnEnable() override { CoSwim(); }
  void OnDisable() override { KillTweens(Host()); }

 private:
  Routine CoSwim();
  Vec2 NextPlace();

  std::vector<Vec2> path = field("path");
  float minDuration = field("minDuration", 20.0f), maxDuration = field("maxDuration", 70.0f);  // of a way, in seconds
  float minWaitTime = field("minWaitTime", 2.0f), maxWaitTime = field("maxWaitTime", 5.0f);
  float playPosY = field("playPosY", 100.0f);  // bubbles are heard above this height
  size_t at = 0;
};

}  // namespace games::brastow
