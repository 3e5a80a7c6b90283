#include "slots/kit/cells/HiddenThing.h"

#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<HiddenThing> known("HiddenThing");
}

void HiddenThing::OnStart() {
  auto* view = GetInParents<SlotView>();
  if (!view) return;
  analytic = view->Get<SlotGameSecretsAnalytic>();
  if (button) button->Clicked.Subscribe(this, &HiddenThing::OnTap);
}

void HiddenThing::OnTap() {
  if (analytic) analytic->IncreaseSecretActivatesCount(secret, 1, SecretActivationType::Click);
  GetInParents<SlotView>()->PlaySound(sound);
  if (burst) burst->Play();
  button->SetInteractable(false);
  if (trick) trick->Play("trick", [this] { button->SetInteractable(true); });
}

void HiddenThing::Rest(bool canBeTapped) {
  if (trick) trick->Rewind("trick");
  if (button) button->SetInteractable(canBeTapped);
}

void HiddenThing::Leave() {
  Rest(true);
  if (analytic) analytic->SendAllSecretsAnalyticEvent();
}

}  // namespace slots
