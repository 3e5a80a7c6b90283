// Estravoy: Brastow's captain where it is dark. What both do is the kit's.
#include "engine/ui/Particles.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::estravoy {
namespace {
using namespace slots;

// What scatters pay shows only when the wheel has turned.
struct PlayEstravoyOutputParam : LineOutput {
  Decimal ScatterWin = ReadValue<Decimal>(raw("special")["scatter_win"]);
  PlayEstravoyOutputParam() { SpinLineWin.reset(); }
  Decimal DeferredWin() const override { return ScatterWin; }
  Decimal WinAfterScatters() const override { return ScatterWin; }
};

class EstravoySlotView : public LineSlotView {
 public:
  void SpinReels() override {
    LineSlotView::SpinReels();
    PlaySound("Spin_Reels");
  }

 protected:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<PlayEstravoyOutputParam>(output); }

  // A curtain of bubbles rises as the world changes.
  void EnterSeries(int spins) override {
    LineSlotView::EnterSeries(spins);
    curtain->Play();
  }
  void LeaveSeries() override {
    LineSlotView::LeaveSeries();
    curtain->Play();
  }

  std::string LineSound(const std::vector<int>& symbols) override {
    return std::ranges::all_of(Output()->WindowMisc, &std::string::empty) ? LineSlotView::LineSound(symbols)
                                                                          : "Winline_Extra";
  }

 private:
  Ref<Particles> curtain = field("curtain");
};
const Component::Known<EstravoySlotView> view("EstravoySlotView");

}  // namespace
}  // namespace games::estravoy
