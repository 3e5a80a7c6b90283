#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"

namespace slots {

// Something is made below `sky`, flies from one place on the screen to another in an arc, and is gone there.
Tween Fly(const Template& what, Object* sky, Vec2 from, Vec2 to, float seconds, float arc = 0);

}  // namespace slots
