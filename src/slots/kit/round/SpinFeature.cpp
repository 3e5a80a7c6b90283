#include "slots/kit/round/SpinFeature.h"

#include "engine/scene/World.h"
#include "engine/ui/Touch.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return GetInParents<LineSlotView>(); }

Routine SpinFeature::CoTakeIn(float seconds) {
  if (seconds <= 0) co_return;
  const Touch& touch = Touch::Current();
  double end = Time().game + static_cast<double>(seconds);
  do co_await NextFrame();  // the tap that ended one pause leaves the next one alone
  while (Time().game < end && !touch.WasPressed() && !touch.WasAnyKeyPressed());
}

}  // namespace slots
