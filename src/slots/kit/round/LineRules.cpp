#include "slots/kit/round/LineRules.h"

#include "slots/kit/round/SlotOf.h"

namespace slots {
namespace {
const Component::Known<LineRules> known;
}

LineSlotView* LineRules::View() const { return &SlotOf(this); }

float LineRules::TimeFor(int reel) const { return View()->ReelsSpinner()->ReelAt(reel)->AnticipationDuration(); }

void LineRules::Wait(std::vector<float>& stops, int from, float seconds) {
  for (size_t reel = static_cast<size_t>(from); reel < stops.size(); ++reel) stops[reel] += seconds;
}

}  // namespace slots
