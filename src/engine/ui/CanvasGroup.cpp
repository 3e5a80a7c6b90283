/*
 * Holds what a group says about everything below it and passes changes on. A new alpha asks for a
 * redraw, while a change in what can be used is told to the active controls below. Interactable
 * stores nothing: it walks up the tree at each call.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/ui/Selectable.h"

namespace engine {
namespace {
const Component::Known<CanvasGroup> known;
}

CanvasGroup::CanvasGroup() : Visual(Role::Group) {}

void CanvasGroup::OnEnable() {
  if (!interactable || ignoreParents) Tell();
}
void CanvasGroup::OnDisable() {
  if (!interactable || ignoreParents) Tell();
}

void CanvasGroup::SetAlpha(float value) {
  if (alpha == value) return;
  // Hides changes only at zero: 0 to 0.5 needs the check, 0.5 to 0.2 just a redraw.
  bool crossesZero = (std::exchange(alpha, value) == 0) != (value == 0);
  if (crossesZero) Host()->CheckShown();
  Redraw();
}

void CanvasGroup::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  Tell();
}

void CanvasGroup::SetIgnoreParents(bool on) {
  if (ignoreParents == on) return;
  ignoreParents = on;
  Redraw();
  Tell();
}

void CanvasGroup::Tell() {
  for (Selectable* control : GetAllBelow<Selectable>())
    if (control->IsActive()) control->OnGroupsChanged();
}

bool CanvasGroup::Interactable(const Object* object) {
  for (; object; object = object->Parent())
    for (size_t i = 0; Component* component = object->ComponentAt(i); ++i) {
      Visual* visual = component->AsVisual();
      if (!visual || visual->GetRole() != Role::Group || !visual->IsEnabled()) continue;
      auto* group = static_cast<CanvasGroup*>(visual);
      // Asked before ignoreParents, so a group that ignores its parents can still forbid.
      if (!group->interactable) return false;
      if (group->ignoreParents) return true;
    }
  return true;
}

}  // namespace engine
