#include "slots/kit/round/SpinFeature.h"

#include "slots/kit/round/Impatience.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return GetInParents<LineSlotView>(); }

Decimal SpinFeature::Brought() const { return View()->Won().Brings(this); }

Routine SpinFeature::CoTakeIn(float seconds) {
  if (seconds <= 0) co_return;
  Impatience reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone());
}

}  // namespace slots
