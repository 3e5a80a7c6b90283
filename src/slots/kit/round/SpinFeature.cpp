#include "slots/kit/round/SpinFeature.h"

#include "services/text/MoneyText.h"
#include "slots/kit/round/SkippablePause.h"
#include "slots/kit/round/SlotOf.h"
#include "slots/kit/round/Toast.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return &SlotOf(this); }

Decimal SpinFeature::WinShare() const { return View()->Won().WinOf(this); }

Routine SpinFeature::CoTakeIn(float seconds) {
  if (seconds <= 0) co_return;
  SkippablePause reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone());
}

Routine SpinFeature::CoTellFirst(Ref<SlotGamePopup> popup, Decimal sum, float seconds) {
  popup->Tell(services::MoneyText(sum));
  SkippablePause reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone() && popup->IsActive());
  if (popup->IsActive()) popup->Deactivate();
  while (popup->IsActive()) co_await NextFrame();
}

Routine SpinFeature::CoTellWildsInVain(Toast* toast) {
  if (!toast || View()->Won().Total() > 0 || View()->Output()->HasBonus()) co_return;
  toast->Say("Slot_WildsInVain");
  co_await CoTakeIn(1.2f);
}

}  // namespace slots
