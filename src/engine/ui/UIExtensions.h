#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"

namespace engine {

// The usual way to show and hide without switching objects off: an invisible group also takes no touches. A group that
// its data let sleep ("interactable": false) is shown by all of them, but only `SetActiveWithInteractable` wakes it.
void SetActive(CanvasGroup* group, bool on);                  // an absent group is fine
void SetActiveWithInteractable(CanvasGroup* group, bool on);  // and wakes its controls, or lets them sleep
void SetActive(Selectable* button, bool on);                  // with the group on its object, when it has one
void SetActive(Graphic* graphic, bool on);                    // its own opacity alone

inline bool IsShown(const Object* object) { return object && object->IsShown(); }

// The upright rectangle around an object, or around a part of it: in canvas units of the screen, or as seen by `place`.
Area ScreenArea(const Object& object);
Area ScreenArea(const Object& object, Area part);
Area AreaIn(const Object& place, const Object& object);

// Whether any part of it, or all of it, lies on the screen. An inactive object never does.
bool IsPartlyVisible(const Object* object);
bool IsFullyVisible(const Object* object);

}  // namespace engine
