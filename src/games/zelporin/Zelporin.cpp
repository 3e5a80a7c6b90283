// Zelporin, an orchard on the night of ghosts. In free spins, a ghost as tall as a reel flies over the reels and makes
// the one wild on which it ends. Wild symbols are ghosts, too: what is between two of them becomes wild.
#include "engine/motion/TweenAnimation.h"
#include "play/panel/BetView.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::zelporin {
using namespace slots;
namespace {

constexpr int wild = 0, scatter = 10, wildScatter = 11, turning = 12, turningScatter = 13;
constexpr int reels = 6, lastReel = reels - 1;
using enum SlotWinLineAnimationType;

bool IsWild(int symbol) { return symbol == wild || symbol == wildScatter; }

struct PlayZelporinOutputParam : LineOutput {
  int FGWildReel = field("FG_wild_reel");
  std::vector<int> ChangedSymbols = field("changed_symbols");
  std::vector<int> FinalWindow = field("final_window");  // only read on the cells in ChangedSymbols
  std::vector<int> Haunted = Window;                     // the symbols after the ghost has made its reel wild

  PlayZelporinOutputParam() {
    for (size_t cell = 0; Mode == "FG" && cell < Haunted.size(); ++cell)
      if (static_cast<int>(cell) % reels == FGWildReel) Haunted[cell] = Haunted[cell] == scatter ? wildScatter : wild;
    std::erase_if(ChangedSymbols, [this](int cell) {
      return cell < 0 || static_cast<size_t>(cell) >= std::min(Window.size(), FinalWindow.size());
    });
    Last = Haunted;
    for (int cell : ChangedSymbols) Last[cell] = FinalWindow[cell];
  }
};
const PlayZelporinOutputParam& Of(const LineOutput& output) {
  return dynamic_cast<const PlayZelporinOutputParam&>(output);
}

class ZelporinRules : public LineRules {
  // In free spins all reels turn a little longer, to give the ghost time.
  std::vector<float> Stops(const LineOutput&, std::vector<float> usual) const override {
    if (!View()->IsFreeSpins()) return usual;
    std::vector<float> stops = View()->ReelsSpinner()->StopTimeDelays();
    Wait(stops, 0, freeSpinsDelay);
    return stops;
  }
  std::string LineSound(const std::vector<int>&, std::string usual) const override {
    return Of(*View()->Output()).ChangedSymbols.empty() ? usual : "Winline_up";
  }

  float freeSpinsDelay = field("freeSpinsDelay", 0.6f);
};

// The ghost. While the reels turn, it flies from one end to the other and back. When all reels but one have stopped, it
// goes to the reel that the casino has chosen.
class WildReel : public ReelOverlay {
 public:
  void OnSpin() override;
  void OnReelStop(int reel) override;
  void OnFreeSpins(bool runs) override {
    ReelOverlay::OnFreeSpins(runs);
    if (!runs) at = 0;
  }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 private:
  Routine CoFly(LineOutputPtr before);
  Routine CoGlide(int to, float speed);

  float sweepSpeed = field("sweepSpeed", 9.0f), forcedSpeed = field("forcedSpeed", 12.0f);  // reels a second
  Ref<play::BetView> hud = field("hud");
  int at = 0;  // the reel that the ghost is on, from which it starts in the next spin
  bool isSweeping = false, isForced = false, hasArrived = false;
  Routine flight;
};

void WildReel::OnSpin() {
  Stop();
  if (View()->IsFreeSpins()) flight = CoFly(View()->Output());
}

void WildReel::OnReelStop(int) {
  IReelsSpinner& spinner = *View()->ReelsSpinner();
  isForced |= spinner.State() == ReelState::ForceStopping;
  if (spinner.LandedReels() < reels - 1) return;
  isSweeping = false;
  if (View()->IsFreeSpins()) hud->LetStop(false);  // the last reel waits for the ghost
}

Routine WildReel::CoFly(LineOutputPtr before) {
  isSweeping = true;
  Put({at});
  View()->PlaySound("WildReel_Flying");
  while (isSweeping && At({at}) && View()->ReelsSpinner()->State() != ReelState::Stop)
    co_await CoGlide(at == 0 || lastReel - at >= 3 ? lastReel : 0, sweepSpeed);
  LineOutputPtr result = View()->Output();
  int goal = result && result != before ? Of(*result).FGWildReel : -1;  // none if the casino has refused the spin
  if (goal >= 0 && goal < reels) {
    co_await CoGlide(goal, isForced ? forcedSpeed : sweepSpeed);
    hasArrived = true;
  }
  View()->Sounds().Stop("WildReel_Flying");
  if (!hasArrived) Clear(0.2f);
}

Routine WildReel::CoGlide(int to, float speed) {
  int from = std::exchange(at, to);
  co_await CoMove({from}, {to}, static_cast<float>(std::abs(to - from)) / speed);
}

Routine WildReel::CoPlay(LineOutputPtr result) {
  while (flight.IsRunning()) co_await NextFrame();
  if (!std::exchange(hasArrived, false)) co_return;
  View()->HideTwins();
  View()->Board().ShowWindow(Of(*result).Haunted, {});
  co_await Seconds(0.2);
  if (One* ghost = At({at})) ghost->object->Need<TweenAnimation>()->Play("haunt");
  View()->PlaySound("WildReel_Stop");
  co_await Seconds(0.2);
  Clear(0.2f);
  co_await Seconds(0.2);
}

void WildReel::Stop() {
  ReelOverlay::Stop();
  isSweeping = isForced = hasArrived = false;
  View()->Sounds().Stop("WildReel_Flying");
}

// Makes symbols between two wild ones wild. Their neighbours move first, as if they looked at them.
class EndToEnd : public SpinFeature {
 public:
  Routine CoPlay(LineOutputPtr result) override {
    const std::vector<int>& changed = Of(*result).ChangedSymbols;
    if (changed.empty()) co_return;
    for (int cell : changed)
      for (int side : {-1, 1}) ShowNeighbour(cell, side);
    co_await Seconds(0.6);
    for (int cell : changed) Turn(cell, Of(*result).Last[cell] == wildScatter ? turningScatter : turning);
    co_await Seconds(0.2);
    View()->Board().ShowWindow(Of(*result).Last, {});
    co_await Seconds(0.6);
    View()->HideTwins();
  }

 private:
  void ShowNeighbour(int cell, int side) {
    if (cell % reels + side < 0 || cell % reels + side >= reels) return;
    auto [reel, row] = View()->Board().ReelAndRow(cell + side);
    if (!reel || !reel->GetSymbolInfo(row) || !IsWild(reel->GetSymbolInfo(row)->Id)) return;
    reel->ShowWinAnimationWithTwin(row, Short, true);
    View()->PlaySound("End2End");
  }
  void Turn(int cell, int symbol) {
    if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel)
      reel->ShowWinAnimationWithTwin(row, Full, reel->GenerateSlotIconDataWithMeta(symbol));
  }
};

const Component::Known<ZelporinRules> rules;
const Results::Known<PlayZelporinOutputParam> result("zelporin");
const Component::Known<WildReel> ghost("ZelporinWildReel");
const Component::Known<EndToEnd> endToEnd("ZelporinEndToEnd");

}  // namespace
}  // namespace games::zelporin
