#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

// The scatters fly together before free spins begin, and become one.
class ScatterGathering : public SpinFeature {
 public:
  ScatterGathering() : SpinFeature(When::BeforeFreeSpins) {}

  Routine CoPlay(LineOutputPtr) override {
    if (View()->IsInSeries()) co_return;
    ReelBase* middle = View()->ReelsSpinner()->ReelAt(View()->Config()->reelsAmount / 2);
    SpecialAnimationData flight{SpecialAnimationType::Scatter, middle->GetTwinSymbol(middle->RowCount() / 2)->Host()};
    std::vector<std::pair<ReelBase*, int>> scatters;  // respins may have left none
    for (int i = 0; i < View()->ReelsSpinner()->ReelsCount(); ++i)
      for (int row = 0; row < View()->RowsOn(i); ++row)
        if (const SlotIcon* symbol = View()->ReelsSpinner()->ReelAt(i)->GetSymbolInfo(row);
            symbol && View()->Config()->IsScatter(symbol->Id))
          scatters.emplace_back(View()->ReelsSpinner()->ReelAt(i), row);
    if (scatters.empty()) co_return;
    View()->Dim(true);
    View()->PlaySound("Whoosh");
    for (auto [reel, row] : scatters) {
      reel->HideMaskAndFrameImmediately(row);
      reel->ShowTwin(row);
      reel->ShowTwinSymbolSpecialAnimation(row, flight);
    }
    co_await Seconds(gathering);
    for (auto [reel, row] : scatters) reel->StopTwinSymbolSpecialAnimation(row, flight);
  }

 private:
  float gathering = field("gathering", 1.3f);
};
const Component::Known<ScatterGathering> known("ScatterGathering");

}  // namespace
}  // namespace slots
