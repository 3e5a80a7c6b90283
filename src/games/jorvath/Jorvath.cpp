// Jorvath, a night of lanterns on the river. Each cell is a reel of its own. In some spins a few cells turn for seconds
// longer than the others, on strips with more lanterns. Six lanterns begin respins, and each new one brings a boat
// nearer to the gate of the grand prize.
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "slots/kit/prizes/Meter.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/view/SlotBackgroundController.h"

namespace games::jorvath {
using namespace slots;
namespace {

struct PlayJorvathOutputParam : LineOutput {
  struct JorvathRespins {
    Decimal Win = field("respin_total_win"), Grand = field("grand");
    std::vector<RespinAnswer> Respins = field("respins");
  };
  int RsLeft = field("respins_left");
  JorvathRespins Game = field("respins");
  std::vector<int> RandomPrizePositions = field("random_prize_positions");

  const std::vector<int>& LastWindow() const override {
    return Game.Respins.empty() ? Window : Game.Respins.back().Window;
  }
  bool TurnsLonger(int cell) const { return Contains(RandomPrizePositions, cell); }
};
using Result = PlayJorvathOutputParam;

// ---- the reels, one for each cell

struct JorvathRules : LineRules {
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override {
    if (result && Of<Result>(*result).TurnsLonger(reel))
      strip = View()->Strip("Power_spin", reel % View()->Config()->reelsAmount);
  }
};

// Lets some cells turn longer than the others. They glow from the moment when the result is known.
class Power : public SpinFeature {
 public:
  Power() : SpinFeature(When::Called) {}
  void OnResult(const LineOutput& output) override {
    IReelsSpinner& reels = *View()->ReelsSpinner();
    bool isPowerSpin = false;
    for (int cell : Of<Result>(output).RandomPrizePositions) {
      ReelBase* reel = reels.ReelAt(cell);
      if (!reel) continue;
      reels.StopTimeDelays().at(static_cast<size_t>(cell)) += Random::Shared().Range(shortestTurn, longestTurn);
      reel->ShowReelAnticipationAnimation();
      isPowerSpin = true;
    }
    if (!isPowerSpin) return;
    View()->PlaySound("Anticipation", false);
    View()->Need<AnticipationController>()->Shine(true);
  }

 private:
  // How many seconds longer a cell turns.
  float shortestTurn = field("shortestTurn", 1.0f), longestTurn = field("longestTurn", 4.0f);
};

// ---- respins

class JorvathRespinGame : public HoldAndWin {
 protected:
  RespinRound RoundOf(const LineOutput& output) const override {
    const Result& result = Of<Result>(output);
    if (result.Game.Respins.empty()) return {};
    RespinRound found{.start = {result.Window, game->prizes.Read(result.WindowMisc, view->PlayedBet())},
                      .left = result.RsLeft,
                      .win = result.Game.Win,
                      .grand = result.Game.Grand};
    for (const RespinAnswer& one : result.Game.Respins) found.respins.push_back(Usual(one));
    found.pays = found.Lying(game->prizes, view->PlayedBet());
    return found;
  }
  // The river appears, and the boat is rowed one step for each lantern.
  Routine CoWelcome() override {
    boat = static_cast<int>(
        std::ranges::count_if(round.start.symbols, [this](int symbol) { return game->prizes.Has(symbol); }));
    if (name) name->SetActive(false);
    progressBar->Open(true);
    rowing = progressBar->CoFill(boat);
    co_await HoldAndWin::CoWelcome();
  }
  Routine CoLanded(Respin respin, std::vector<int> fresh) override {
    co_await rowing;
    rowing = progressBar->CoFill(boat += static_cast<int>(fresh.size()));
    co_await HoldAndWin::CoLanded(std::move(respin), std::move(fresh));
    co_await rowing;
  }
  void OnClose() override {
    progressBar->Open(false);
    progressBar->Empty();
    if (name) name->SetActive(true);
  }

 private:
  Ref<Meter> progressBar = field("progressBar");
  Ref<Object> name = field("name");  // the name of the game, which is hidden in portrait where the river appears
  Routine rowing;
  int boat = 0;  // how many lanterns the boat has been rowed for
};

const Component::Known<JorvathRules> rules;
const Component::Known<Power> power("JorvathPower");
const Results::Known<Result> result("jorvath");
const Component::Known<JorvathRespinGame> respins;

}  // namespace
}  // namespace games::jorvath
