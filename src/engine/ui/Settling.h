#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"

namespace engine {

// When something else has come to stand in a place, and how long a tap there may still be meant for what stood there
// before. All in seconds.
struct LastChange {
  float seconds = 0;      // so long it takes no tap at all
  float betweenTaps = 0;  // then none that goes on from before, until he has paused for so long
  float late = seconds;   // so long after the change a tap may still be the first of such a row
  float enough = 3;       // who still taps after so long means what stands there now,
  float quick = 0.35f;    // unless he taps more quickly than this
  double since = -60;

  void IsNow() { since = Time().real; }
  bool Holds(Vec2 tap) const;
};

// On what opens where a finger may still be tapping: a tap in its first moment was meant for what stood there before,
// so neither it nor anything below takes one. Data: "seconds". With "betweenTaps" it takes none of the taps that go on from
// before either, until he has paused for so long, or has had time to see it: more than a second for what costs money.
class Settling : public Component {
 public:
  void OnEnable() override { Restart(); }
  void OnShown(bool isShown) override {
    if (isShown) Restart();
  }
  void Restart() { came.IsNow(); }  // call it when something else stands there now
  virtual bool Holds(Vec2 tap) const { return came.Holds(tap); }

  // Whether the object stands on one that has only just come, so that a tap on it would be held.
  static bool HoldsTap(const Object* object, Vec2 tap);
  static bool HoldsTap(const Object* object) { return object && HoldsTap(object, object->WorldCenter()); }

  // Raise it when something has gone from above a page, such as a popup or the menu: a `SettlesBelow` there hears it.
  static inline Event<> Uncovered;

 protected:
  LastChange came{.seconds = field("seconds", 0.4f), .betweenTaps = field("betweenTaps", 0.0f)};
};

// Whether a tap on its centre would reach it now: nothing covers it, and it takes taps.
bool IsInReach(const Object* object);

}  // namespace engine
