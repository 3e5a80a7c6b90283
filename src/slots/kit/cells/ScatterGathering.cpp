#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

// Before free spins begin, the scatters fly to one place and become a single glowing symbol. The popup opens over it.
class ScatterGathering : public SpinFeature {
 public:
  ScatterGathering() : SpinFeature(When::BeforeFreeSpins) {}

  Routine CoPlay(LineOutputPtr) override {
    if (View()->IsFreeSpins()) co_return;
    ReelBase* middle = View()->ReelsSpinner()->ReelAt(View()->Config()->reelsAmount / 2);
    OnSpin();
    flight = {SpecialAnimationType::Scatter, middle->GetTwinSymbol(middle->RowCount() / 2)->Host()};
    for (int i = 0; i < View()->ReelsSpinner()->ReelsCount(); ++i)
      for (int row = 0; row < View()->Board().RowsOn(i); ++row)
        if (const SlotIcon* symbol = View()->ReelsSpinner()->ReelAt(i)->GetSymbolInfo(row);
            symbol && View()->Config()->IsScatter(symbol->Id))
          scatters.emplace_back(View()->ReelsSpinner()->ReelAt(i), row);
    if (scatters.empty()) co_return;  // respins may have left none
    View()->Dim(true);
    for (auto [reel, row] : scatters) {
      reel->HideMaskAndFrameImmediately(row);
      reel->ShowTwin(row);
      reel->ShowTwinSymbolSpecialAnimation(row, flight);
    }
    end = CoEnd();
    co_await Seconds(gathering);
  }
  void OnSpin() override {
    end.Stop();
    PutBack();
  }
  void Stop() override {
    SpinFeature::Stop();
    OnSpin();
  }
  bool StaysLit() const override { return !scatters.empty(); }

 private:
  Routine CoEnd() {
    co_await Seconds(gathering + glowing);
    View()->HideShadowAndTwins();
    PutBack();
  }
  void PutBack() {
    for (auto [reel, row] : std::exchange(scatters, {})) reel->StopTwinSymbolSpecialAnimation(row, flight);
  }

  float gathering = field("gathering", 1.3f), glowing = field("glowing", 1.2f);  // before the popup opens, and after
  SpecialAnimationData flight;
  std::vector<std::pair<ReelBase*, int>> scatters;
  Routine end;
};
const Component::Known<ScatterGathering> known;

}  // namespace
}  // namespace slots
