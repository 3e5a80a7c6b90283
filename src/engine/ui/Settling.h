#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"

namespace engine {

// On what opens where a finger may still be tapping: a tap in its first moment was meant for what stood there before,
// so neither it nor anything below takes one. Data: "seconds". With "betweenTaps" it takes none of the taps that go on from
// before either, until he has paused for so long, or has had time to see it: more than a second for what costs money.
class Settling : public Component {
 public:
  void OnEnable() override { Restart(); }
  void OnShown(bool isShown) override {
    if (isShown) Restart();
  }
  void Restart() { came = Time().real; }  // call it when something else stands there now
  virtual bool Holds(Vec2 tap) const;

  // Whether the object stands on one that has only just come, so that a tap on it would be held.
  static bool HoldsTap(const Object* object, Vec2 tap);
  static bool HoldsTap(const Object* object) { return object && HoldsTap(object, object->WorldCenter()); }

 protected:
  const float seconds = field("seconds", 0.4f);

 private:
  const float betweenTaps = field("betweenTaps", 0.0f);
  double came = 0;
};

// Whether a tap on its centre would reach it now: nothing covers it, and it takes taps.
bool IsInReach(const Object* object);

}  // namespace engine
