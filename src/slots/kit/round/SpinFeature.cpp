#include "slots/kit/round/SpinFeature.h"

#include "slots/kit/round/SkippablePause.h"
#include "slots/kit/round/SlotOf.h"
#include "slots/kit/round/Toast.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return &SlotOf(this); }

Decimal SpinFeature::WinShare() const { return View()->Won().WinOf(this); }

Routine SpinFeature::CoTakeIn(float seconds) {
  if (seconds <= 0) co_return;
  SkippablePause reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone());
}

Routine SpinFeature::CoTellWildsInVain(Toast* toast) {
  if (!toast || View()->Won().Total() > 0 || View()->Output()->HasBonus()) co_return;
  toast->Say("Slot_WildsInVain");
  co_await CoTakeIn(1.2f);
}

}  // namespace slots
