#include "slots/kit/round/LineRules.h"

#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<LineRules> known;
}

LineSlotView* LineRules::View() const { return GetInParents<LineSlotView>(); }

}  // namespace slots
