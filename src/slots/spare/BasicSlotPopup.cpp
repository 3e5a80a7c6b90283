/*
 * Keeps whether a popup is open and raises ActiveStateChanged at each call, even if the state
 * stays the same.
 */
#include "slots/spare/BasicSlotPopup.h"

#include "engine/ui/UIExtensions.h"

namespace slots {
namespace {
const Component::Known<BasicSlotPopup> known;
}

void BasicSlotPopup::OnCreate() { CanvasGroup = Get<engine::CanvasGroup>(); }

void BasicSlotPopup::Activate(const Param&) {
  isActive = true;
  ActiveStateChanged.Raise(true);
}

void BasicSlotPopup::Deactivate() {
  isActive = false;
  ActiveStateChanged.Raise(false);
}

void BasicSlotPopup::FastDeactivate() {
  // Named with its class, this call bypasses a derived popup's own Deactivate.
  BasicSlotPopup::Deactivate();
  SetActiveWithInteractable(CanvasGroup, false);
}

}  // namespace slots
