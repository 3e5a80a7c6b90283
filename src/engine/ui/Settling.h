#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/World.h"

namespace engine {

// On what opens where a finger may still be tapping: a tap in its first moment was meant for what stood there before,
// so neither it nor anything below takes one. Data: "seconds".
class Settling : public Component {
 public:
  void OnEnable() override { since = Time().real; }
  void OnShown(bool isShown) override {
    if (isShown) since = Time().real;
  }

  // Whether the object stands on one that has only just come.
  static bool Holds(const Object* object);

 private:
  float seconds = field("seconds", 0.4f);
  double since = 0;
};

}  // namespace engine
