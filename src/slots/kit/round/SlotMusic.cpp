#include "slots/kit/round/SlotMusic.h"

#include "slots/kit/round/SlotOf.h"

namespace slots {
namespace {
const Component::Known<SlotMusic> known;
}

LineSlotView* SlotMusic::View() const { return &SlotOf(this); }

void SlotMusic::Play(const std::string& name) {
  last = name;
  if (!isHeld) View()->PlaySound(name);
}

void SlotMusic::GoOn() {
  isHeld = false;
  Play(last);
}

void SlotMusic::Forget() {
  isHeld = false;
  last = "Background";
}

void SlotMusic::Stop() const {
  View()->Sounds().Stop("Background");
  View()->Sounds().Stop(Usual());
}

std::string SlotMusic::Usual() const { return View()->IsFreeSpins() ? View()->FreeSpins().music : "Background"; }

}  // namespace slots
