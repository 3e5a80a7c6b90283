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

Ref<Button> pressed;  // the button that could be tapped when the key went down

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
  keys->RemoveController(this);  // registers again, so that the element that was shown last gets the key first
  auto* key = dynamic_cast<SpaceManager*>(keys);
  if (key) key->Pressed.Drop(this);
  if (!active) return;
  Touch::Current().Select(nullptr);  // the key must not also tap what was selected
  keys->AddController(this);
  if (!key) return;
  key->Pressed.Subscribe(this, [this](bool isDown) {
    if (auto* panel = Get<BetView>()) panel->Automatic().Press(isDown && !panel->IsCovered());
    if (!isDown) return;
    Button* awake = FirstAwake(buttons);
    if (awake || Contains(buttons, pressed)) pressed = awake;
  });
}

// The key follows the same rules as a finger: it taps only a button that was enabled when the key went down, and that
// hasn't just appeared.
void SpaceController::OnSpaceClick() {
  Button* button = isActive ? FirstAwake(buttons) : nullptr;
  if (!button || button != pressed.Get() || Settling::HoldsTap(button->Host(), Touch::keyboard)) return;
  Touch::Current().Select(nullptr);  // but a text field on top of it stays selected
  button->Click();
}

void SpaceController::OnDestroy() {
  if (auto* keys = GetController<services::ISpaceManager>()) keys->RemoveController(this);
}

}  // namespace play
