#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace play {

// Beside a button's own press: tells when a finger comes down on it (true) and lets go, wherever that is.
struct PressSource : Component, IPointerDown, IPointerUp {
  Event<bool> Pressed;
  void OnPointerDown(PointerEvent&) override { Pressed.Raise(true); }
  void OnPointerUp(PointerEvent&) override { Pressed.Raise(false); }
};

}  // namespace play
