/*
 * Keeps a canvas's place in the drawing order and finds the canvas that covers the screen. A
 * canvas adds itself to the stage when it is created; a later change of order only asks for a
 * redraw.
 */
#include "engine/ui/Canvas.h"

#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {
const Component::Known<Canvas> canvas;
const Component::Known<Raycaster> raycaster;
const Component::Known<CanvasScaler> scaler;
}  // namespace

Canvas::Canvas() : Visual(Role::Canvas) {
  // Even an "order" of 0 counts as given and makes the canvas override.
  if (std::optional<int> own = maybe("order")) {
    order = *own;
    overrides = true;
  }
}

void Canvas::OnCreate() { Stage::Current().Add(this); }

Object* Canvas::ScreenOf(const Object* object) {
  auto* canvas = object ? object->GetInParents<Canvas>() : nullptr;
  while (canvas && !canvas->IsRoot()) canvas = canvas->Host()->Parent()->GetInParents<Canvas>();
  return canvas ? canvas->Host() : nullptr;
}

bool Canvas::IsRoot() const {  // asked of every canvas in every frame
  // Switched-off canvases above count, too, so hiding a page doesn't make the canvases inside it
  // roots.
  for (const Object* above = Host()->Parent(); above; above = above->Parent())
    for (size_t i = 0; Component* component = above->ComponentAt(i); ++i)
      if (Visual* visual = component->AsVisual(); visual && visual->GetRole() == Role::Canvas) return false;
  return true;
}

void Canvas::SetOrder(int value) {
  order = value;
  Redraw();
}

void Canvas::SetOverridesOrder(bool on) {
  overrides = on;
  Redraw();
}

void CanvasScaler::SetReferenceResolution(Vec2 size) {
  if (reference == size) return;
  reference = size;
  Stage::Current().FitCanvases();
}

}  // namespace engine
