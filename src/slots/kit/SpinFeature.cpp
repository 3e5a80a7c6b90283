#include "slots/kit/SpinFeature.h"

#include "slots/kit/LineSlotView.h"

namespace slots {

LineSlotView* SpinFeature::View() const { return GetInParents<LineSlotView>(); }

}  // namespace slots
