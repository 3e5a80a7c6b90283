#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace games::morrintal {
using namespace engine;

// A press moves an object to another place, and the next press back. Data: "moveTransform", "newPos".
class MorrintalClickableCard : public Component, public IPointerDown {
 public:
  void OnCreate() override { startPos = moveTransform->Rect().position; }
  void OnPointerDown(PointerEvent&) override {
    const bool isThere = (moveTransform->Rect().position - newPos).Length() < 0.01f;
    MoveTo(moveTransform, isThere ? startPos : newPos, 0.5f);
  }

 private:
  Ref<Object> moveTransform = field("moveTransform");
  Vec2 newPos = field("newPos"), startPos;
};

}  // namespace games::morrintal
