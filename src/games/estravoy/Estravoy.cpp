// Estravoy: Brastow's captain where it is dark. What both do is the kit's.
#include "engine/ui/Particles.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::estravoy {
namespace {
using namespace slots;

// What scatters pay counts as they celebrate, before the wheel turns.
struct PlayEstravoyOutputParam : LineOutput {
  Decimal ScatterWin = ReadValue<Decimal>(raw("special")["scatter_win"]);
  PlayEstravoyOutputParam() { OwnWin = 0; }  // "current_win" is a sum here
  // It isn't always written as money. If the sum has no room for it beside the lines, the scatters have what is left.
  Decimal ScattersWin() const override { return ScatterWin <= CumulWin - SumOf(LineWins) ? ScatterWin : 0; }
};

class EstravoyRules : public LineRules {
  std::string LineSound(const std::vector<int>&, std::string usual) const override {
    return std::ranges::all_of(View()->Output()->WindowMisc, &std::string::empty) ? usual : "Winline_Extra";
  }
};

// A curtain of bubbles rises as the world changes.
class Curtain : public SpinFeature {
 public:
  void OnSpin() override { View()->PlaySound("Spin_Reels"); }
  void OnFreeSpins(bool runs) override {
    if (std::exchange(isFree, runs) != runs) Get<Particles>()->Play();
  }
  void Stop() override { Get<Particles>()->Stop(); }

 private:
  bool isFree = false;
};
const Component::Known<EstravoyRules> rules;
const Component::Known<Curtain> curtain("EstravoyCurtain");
const Results::Known<PlayEstravoyOutputParam> result("estravoy");

}  // namespace
}  // namespace games::estravoy
