#include "play/panel/SpaceController.h"

#include "core/ControllersManager.h"
#include "engine/base/Lists.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "play/keys/SpaceManager.h"
#include "play/panel/BetView.h"

namespace play {
namespace {
const Component::Known<SpaceController> known;
const Component::Known<BetViewSpaceController> betView;
const Component::Known<SlotPopupSpaceController> popup;

Ref<Button> pressed;  // what the key would have tapped as it went down

// The key must not start a spin behind a popup or a page that lies on top.
bool CanBeReached(const Button& button) {
  Graphic* touched = Stage::Current().At(button.Host()->WorldCenter());
  return touched && touched->Host()->IsBelow(button.Host());
}

Button* FirstAwake(const std::vector<Ref<Button>>& buttons) {
  auto found =
      std::ranges::find_if(buttons, [](const auto& one) { return one && one->IsInteractable() && CanBeReached(*one); });
  return found == buttons.end() ? nullptr : found->Get();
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
  auto* key = dynamic_cast<SpaceManager*>(keys);
  if (key) key->OnPressed.Drop(this);
  if (!active) return;
  Touch::Current().Select(nullptr);  // the key must not also tap what was selected
  keys->AddController(this);
  if (!key) return;
  key->OnPressed.Subscribe(this, [this](bool isDown) {
    if (!isDown) return;
    Button* awake = FirstAwake(buttons);
    if (awake || Contains(buttons, pressed)) pressed = awake;
  });
}

// As a finger does, the key taps only what was awake when it went down, and nothing that has only just come.
void SpaceController::OnSpaceClick() {
  Button* button = isActive && isEnabled ? FirstAwake(buttons) : nullptr;
  if (!button || button != pressed.Get() || Settling::TakeTap(button->Host())) return;
  Touch::Current().Select(nullptr);  // but not what the player writes in on top of it
  button->Click();
}

void SpaceController::OnDestroy() {
  if (auto* keys = GetController<services::ISpaceManager>()) keys->RemoveController(this);
}

}  // namespace play
