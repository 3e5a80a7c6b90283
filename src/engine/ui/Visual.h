#pragma once
#include "engine/scene/Component.h"

namespace engine {

// What the stage meets when it walks the tree to draw or to find what a finger touches.
class Visual : public Component {
 public:
  enum class Role { Graphic, Canvas, Group, Mask, Raycaster };
  explicit Visual(Role role) : role(role) {}
  Role GetRole() const { return role; }
  Visual* AsVisual() final { return this; }
  void Redraw() const {  // it looks different now
    if (Host()) Host()->Redraw();
  }

 private:
  Role role;
};

}  // namespace engine
