// Morvessa, a glassblower's workshop. Four glass balls that touch each other start respins, in which their group grows
// (slots/kit/respins/PrizeGroup.h). Fire is wild, and two fires above each other burn as one large flame when they win.
#include "engine/motion/TweenAnimation.h"
#include "slots/kit/respins/PrizeGroup.h"
#include "slots/kit/round/TallWilds.h"

namespace games::morvessa {
using namespace slots;
namespace {

constexpr int fire = 0;

// Lays large flames over pairs of fires that have won, on each reel from the top. The third of three fires stays small.
// The flames are children of this object, as many as the window can ever need.
class Flames : public SpinFeature {
 public:
  Flames() : SpinFeature(When::WithLines) {}
  bool Burn() const { return burning > 0; }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override {
    SpinFeature::Stop();
    for (Object* flame : Host()->Children()) flame->SetActive(false);
    burning = 0;
    for (Object* one : std::exchange(covered, {}))
      if (one) one->SetScale(1);
  }

 private:
  void Cover(int cell);
  size_t burning = 0;
  std::vector<Ref<Object>> covered;  // the small fires that are hidden below large flames
};

void Flames::Cover(int cell) {
  auto [reel, row] = View()->Board().ReelAndRow(cell);
  for (SymbolContainer* one : {reel->GetSymbolOnReel(row), reel->GetTwinSymbol(row)}) {
    if (!one) continue;
    one->Host()->SetScale(0);
    covered.emplace_back(one->Host());
  }
}

Routine Flames::CoPlay(LineOutputPtr result) {
  std::set<int> fires;
  for (const LineWin& win : result->LineWins)
    for (int cell : win.WayPos)
      if (auto [reel, row] = View()->Board().ReelAndRow(cell);
          reel && reel->GetSymbolInfo(row) && reel->GetSymbolInfo(row)->Id == fire)
        fires.insert(cell);
  int width = View()->Config()->reelsAmount;
  for (int reel = 0; reel < width; ++reel)
    for (int cell = reel; fires.size() > 1 && cell < width * View()->Config()->symbolsPerReel; cell += width) {
      if (!fires.contains(cell) || !fires.contains(cell + width)) continue;
      auto place = [this](int at) {
        auto [on, row] = View()->Board().ReelAndRow(at);
        return on->GetSymbolOnReel(row)->Host()->WorldCenter();
      };
      Object* flame = Host()->Children()[burning++];
      flame->SetWorldPosition((place(cell) + place(cell + width)) * 0.5f);
      flame->SetActive(true);
      flame->Need<TweenAnimation>()->Play("burn");
      for (int one : {cell, cell + width}) Cover(one);
      cell += width;
    }
  co_return;
}

struct MorvessaRules : LineRules {
  void Complete(LineOutput& result, const PlayedSpin&) const override {
    LeaveOutRepeatedWays(result, fire, View()->Config()->reelsAmount,
                         result.CumulWin - Of<PrizeGroupOutput>(result).Respins.Win);
  }
  std::string LineSound(const std::vector<int>&, std::string usual) const override {
    return View()->NeedBelow<Flames>()->Burn() ? "Winline_With_Fire_Stacked" : usual;
  }
};

const Component::Known<MorvessaRules> rules;
const Component::Known<Flames> flames("MorvessaFlames");

}  // namespace
}  // namespace games::morvessa
