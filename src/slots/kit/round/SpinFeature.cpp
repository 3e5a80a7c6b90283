#include "slots/kit/round/SpinFeature.h"

#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/SkippablePause.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return GetInParents<LineSlotView>(); }

Decimal SpinFeature::WinShare() const { return View()->Won().WinOf(this); }

Routine SpinFeature::CoTakeIn(float seconds) {
  if (seconds <= 0) co_return;
  SkippablePause reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone());
}

}  // namespace slots
