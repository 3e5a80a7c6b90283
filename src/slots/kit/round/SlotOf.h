#pragma once
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// The slot that this part belongs to: the nearest above it. A part that stands in none learns it here: its hook ends
// with a line in the log.
inline LineSlotView& SlotOf(const Component* part) { return *Ref(part->GetInParents<LineSlotView>()); }

}  // namespace slots
