#pragma once
#include "engine/ui/Visual.h"

namespace engine {

// A part of the screen. Switched off (SetEnabled(false), or "enabled": false in data), everything below it is neither
// drawn nor touched, and goes on living: this is how pages, tabs and menus hide.
//
// Without a canvas above, it covers the screen, and "order" says which of those lies on top. A canvas below another is
// drawn in the order of the tree, unless data gives it an "order" or code lets it override: then it lies above
// everything in its screen canvas that has a lower one (the tree itself counts as 0).
class Canvas : public Visual {
 public:
  Canvas();
  void OnCreate() override;
  bool Hides() const override { return !IsEnabled(); }

  bool IsRoot() const;
  static Object* ScreenOf(const Object* object);  // the object around it that covers the screen; nullptr: none
  int GetOrder() const { return order; }
  void SetOrder(int value);
  bool OverridesOrder() const { return overrides; }
  void SetOverridesOrder(bool on);

 private:
  bool overrides = false;
  int order = 0;
};

// Lets the canvas on its object be touched. A canvas without one can be touched as well; while this is switched off, no
// object below it can.
class Raycaster : public Visual {
 public:
  Raycaster() : Visual(Role::Raycaster) {}
};

}  // namespace engine
