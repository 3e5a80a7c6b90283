#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

// Not every casino's word for the mode of a spin can be relied on: one that is played in a series was free.
class FreeBySeriesView : public LineSlotView {
  LineOutputPtr ReadOutput(const Json& output) const override {
    return LineSlotView::ReadOutput(IsInSeries() ? Json(output).Set("game_mode", "FG") : output);
  }
};
const Component::Known<FreeBySeriesView> known;

}  // namespace
}  // namespace slots
