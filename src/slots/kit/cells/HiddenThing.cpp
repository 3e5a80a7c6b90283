#include "slots/kit/cells/HiddenThing.h"

#include "core/market/CountryContainer.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<HiddenThing> known;
}

void HiddenThing::OnStart() {
  auto* view = GetInParents<SlotView>();
  if (!view) return;
  analytic = view->Get<SlotGameSecretsAnalytic>();
  if (button) button->Clicked.Subscribe(this, &HiddenThing::OnTap);
}

std::string HiddenThing::Trick() const {
  auto own = tricks.find(NameOf(core::CountryContainer::Current().country));
  return own == tricks.end() ? "trick" : own->second;
}

void HiddenThing::OnTap() {
  if (analytic) analytic->IncreaseSecretActivatesCount(secret, 1, SecretActivationType::Click);
  if (isAsleep) return;
  if (analytic && !tells.empty()) analytic->SendSecretAnalyticEventImmediately(tells, 1, "value");
  int turn = (countsWith ? countsWith->tapped : tapped)++ % std::max(1, variants);
  if (!sound.empty()) NeedInParents<SlotView>()->PlaySound(sound, true, turn);
  if (burst && turn + 1 >= variants) burst->Play();
  auto next = taps.find(tapped);
  if (!taps.empty() && next == taps.end()) return;
  bool isLast = taps.empty() || std::next(next) == taps.end();
  if (isLast) Sleep(true);
  if (isLast && !taps.empty()) tapped = 0;
  if (trick) trick->Play(taps.empty() ? Trick() : next->second, [this] { Sleep(false); });
}

void HiddenThing::Sleep(bool on) {
  if (beginsAnew) return;
  if (countsEachTap) isAsleep = on;
  else button->SetInteractable(!on);
}

void HiddenThing::Rest(bool canBeTapped) {
  isAsleep = false;
  if (!taps.empty()) tapped = 0;
  if (trick && taps.empty()) trick->Rewind(Trick());
  // From the last animation to the first, since each begins where the one before ends.
  for (auto step = taps.rbegin(); trick && step != taps.rend(); ++step) trick->Rewind(step->second);
  if (button) button->SetInteractable(canBeTapped);
}

}  // namespace slots
