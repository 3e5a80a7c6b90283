#include "slots/kit/round/SpinFeature.h"

#include "slots/kit/round/LineSlotView.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return GetInParents<LineSlotView>(); }

}  // namespace slots
