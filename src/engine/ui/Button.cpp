/*
 * Taps and calls from data both end in Click, which runs the data's actions before it raises
 * Clicked.
 */
#include "engine/ui/Button.h"

namespace engine {
namespace {
const Component::Known<Button> known;
const Action::Known click("Click", &Button::Click);
}  // namespace

void Button::Click() {
  if (!IsActive() || !IsInteractable()) return;
  onClick.Run();
  Clicked.Raise();
}

void Button::OnPointerClick(PointerEvent&) { Click(); }

}  // namespace engine
