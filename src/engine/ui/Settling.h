#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"

namespace engine {

// On what opens where a finger may still be tapping: a tap in its first moment was meant for what stood there before,
// so neither it nor anything below takes one. Data: "seconds"; with "untilStill" nor does it take the taps that follow
// those quickly, however long they go on. "betweenTaps" is for what costs money: if he was tapping at this place as it
// came, it waits until he has paused for so long, or has had time to see it.
class Settling : public Component {
 public:
  void OnEnable() override;
  void OnShown(bool isShown) override {
    if (isShown) OnEnable();
  }

  // Whether the object stands on one that has only just come, so that a tap on its centre would be held.
  static bool Holds(const Object* object);
  static bool TakeTap(const Object* object, Vec2 tap);  // true: the tap is held

 private:
  static bool Holds(const Object* object, Vec2 tap);
  bool IsRow(Vec2 tap) const;  // he was tapping there as this came
  float seconds = field("seconds", 0.4f), betweenTaps = field("betweenTaps", 0.0f);
  bool untilStill = field("untilStill", false);
  double since = 0, came = 0;
  Touch::LastTap before;
};

// Whether a tap on its centre would reach it now: nothing covers it, and it takes taps.
bool IsInReach(const Object* object);

}  // namespace engine
