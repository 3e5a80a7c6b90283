#pragma once
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace slots {

// Moves objects across the screen, for example won money to the panel. They are children of the object that this
// component is on, and are destroyed when they arrive or when the game closes.
class Flights : public Component {
 public:
  static Flights& Below(Object* trailParent);  // adds the component if the object has none
  Tween Send(const Template& what, Vec2 from, Vec2 to, float seconds, float arc = 0, float sizeThere = 1) {
    return Send(what.Build(Host()), from, to, seconds, arc, sizeThere);
  }
  // Moves an object that exists already. It must be a child of the same object.
  Tween Send(Object* one, Vec2 from, Vec2 to, float seconds, float arc = 0, float sizeThere = 1);
  Routine CoArrive();  // waits until everything has arrived
  void Clear();

 private:
  std::vector<Ref<Object>> flying;
};

// Builds an object below `trailParent`, moves it in an arc from one place on the screen to another, and destroys it
// there. It reaches `sizeThere` times its size.
inline Tween Fly(const Template& what, Object* trailParent, Vec2 from, Vec2 to, float seconds, float arc = 0,
                 float sizeThere = 1) {
  return Flights::Below(trailParent).Send(what, from, to, seconds, arc, sizeThere);
}

// Moves the text of an amount to the object that counts it, for example "HUD/Plate/Win". Does nothing if `to` is null.
Tween FlyAmount(const std::string& amount, Vec2 from, Object* to, float seconds);
Tween FlyAmount(const std::string& amount, Object* trailParent, Vec2 from, Vec2 to, float seconds);

}  // namespace slots
