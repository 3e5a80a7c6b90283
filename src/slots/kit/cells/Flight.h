#pragma once
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace slots {

// All that flies below one object of a slot. It is removed when the game closes.
class Flights : public Component {
 public:
  static Flights& Below(Object* trailParent);  // one each, made with the first that flies
  Tween Send(const Template& what, Vec2 from, Vec2 to, float seconds, float arc = 0, float sizeThere = 1) {
    return Send(what.Build(Host()), from, to, seconds, arc, sizeThere);
  }
  // One that was made already, below the same object.
  Tween Send(Object* one, Vec2 from, Vec2 to, float seconds, float arc = 0, float sizeThere = 1);
  Routine CoArrive();  // over when the last has
  void Clear();

 private:
  std::vector<Ref<Object>> flying;
};

// Something is made below `trailParent`, flies from one place on the screen to another in an arc, and is gone there.
inline Tween Fly(const Template& what, Object* trailParent, Vec2 from, Vec2 to, float seconds, float arc = 0,
                 float sizeThere = 1) {
  return Flights::Below(trailParent).Send(what, from, to, seconds, arc, sizeThere);
}

// What was won flies to whatever counts it, such as the panel: "HUD/Plate/Win". Nowhere to, and it doesn't fly.
Tween FlyAmount(const std::string& amount, Vec2 from, Object* to, float seconds);
Tween FlyAmount(const std::string& amount, Object* trailParent, Vec2 from, Vec2 to, float seconds);

}  // namespace slots
