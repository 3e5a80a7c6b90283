#include "play/panel/SpaceController.h"

#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "play/panel/BetView.h"

namespace play {
namespace {
const Component::Known<SpaceController> known;
const Component::Known<BetViewSpaceController> betView;
const Component::Known<SlotPopupSpaceController> popup;

// The key must not start a spin behind a popup or a page that lies on top.
bool CanBeReached(const Button& button) {
  Graphic* touched = Stage::Current().At(button.Host()->WorldCenter());
  return touched && touched->Host()->IsBelow(button.Host());
}
}  // namespace

void BetViewSpaceController::OnCreate() {
  if (auto* panel = Get<BetView>()) panel->ActiveStatusChanged.Subscribe(this, &SpaceController::OnElementViewActive);
}

void SlotPopupSpaceController::OnCreate() {
  if (auto* element = Get<IActivatable>())
    element->ActiveStateChanged.Subscribe(this, &SpaceController::OnElementViewActive);
}

void SpaceController::OnElementViewActive(bool active) {
  isActive = active;
  auto* keys = GetController<services::ISpaceManager>();
  if (!keys) return;
  keys->RemoveController(this);  // shown again, it comes first again
  if (!active) return;
  Touch::Current().Select(nullptr);  // the key must not also tap what was selected
  keys->AddController(this);
}

void SpaceController::OnSpaceClick() {
  if (!isActive || !isEnabled) return;
  for (const auto& button : buttons) {
    if (!button || !button->IsInteractable() || !CanBeReached(*button)) continue;
    Touch::Current().Select(nullptr);  // but not what the player writes in on top of it
    return button->Click();
  }
}

void SpaceController::OnDestroy() {
  if (auto* keys = GetController<services::ISpaceManager>()) keys->RemoveController(this);
}

}  // namespace play
