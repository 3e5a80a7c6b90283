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
  int turn = tapped++ % std::max(1, variants);
  GetInParents<SlotView>()->PlaySound(sound, true, turn);
  if (burst && turn + 1 >= variants) burst->Play();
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
