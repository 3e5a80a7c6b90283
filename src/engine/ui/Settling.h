#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/World.h"

namespace engine {

// On what opens where a finger may still be tapping: a tap in its first moment was meant for what stood there before,
// so neither it nor anything below takes one. Data: "seconds"; with "untilStill" nor does it take the taps that follow
// those within "betweenTaps" seconds each, however long they go on.
class Settling : public Component {
 public:
  void OnEnable() override { since = Time().real; }
  void OnShown(bool isShown) override {
    if (isShown) since = Time().real;
  }

  // Whether the object stands on one that has only just come.
  static bool Holds(const Object* object);
  static bool TakeTap(const Object* object);  // true: the tap is held

 private:
  float seconds = field("seconds", 0.4f);
  bool untilStill = field("untilStill", false);
  float betweenTaps = field("betweenTaps", 0.35f);
  double since = 0;
};

// Whether a tap on its centre would reach it now: nothing covers it, and it takes taps.
bool IsInReach(const Object* object);

}  // namespace engine
