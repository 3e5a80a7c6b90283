// Jorvath, a night of lanterns on the river. Some places of the reels go on turning after the others stand, and bring more
// lanterns; six of them begin respins, and with each that lands a boat comes nearer to the gate of the grand prize.
#include "engine/base/Lists.h"
#include "slots/kit/cells/Standing.h"
#include "slots/kit/prizes/CellStrips.h"
#include "slots/kit/prizes/Meter.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::jorvath {
using namespace slots;
namespace {

struct PlayJorvathOutputParam : LineOutput {
  struct JorvathRespins {
    double Win = field("respin_total_win"), Grand = field("grand");
    std::vector<RespinAnswer> Respins = field("respins");
  };
  int RsLeft = field("respins_left");
  JorvathRespins Game = field("respins");
  std::vector<int> RandomPrizePositions = field("random_prize_positions");

  const std::vector<int>& LastWindow() const override { return Game.Respins.empty() ? Window : Game.Respins.back().Window; }
  bool TurnsOn(int cell) const { return Contains(RandomPrizePositions, cell); }
};
using Result = PlayJorvathOutputParam;
const Result& Of(const LineOutput& output) { return dynamic_cast<const Result&>(output); }

// ---- places that turn on

// They glow as soon as they are known.
class JorvathPowerSpin : public Standing {
 public:
  void OnSpin() override { Clear(); }
  void Choose(const Result& result) {
    for (int cell : result.RandomPrizePositions)
      if (cell >= 0 && static_cast<size_t>(cell) < result.Window.size()) Put(PlaceOf(cell));
    if (!All().empty()) View()->PlaySound("Power_Spin");
  }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override {
    Standing::Stop();
    strips->Clear();
  }

 private:
  Routine CoTurnOn(int cell, StripItem item, float after) {
    co_await Seconds(after);
    co_await strips->CoReveal(cell, item);
    Remove(PlaceOf(cell));
    if (IsPrize(item.symbol)) View()->PlaySound("Prize_{1}", true, std::min(landed++, 5));
  }
  bool IsPrize(int symbol) const { return game->prizes.Has(symbol); }

  Asset<PrizeGame> game = field("game");
  Ref<CellStrips> strips = field("strips");
  float longest = field("longest", 1.8f);  // until the last of them begins to slow down
  int landed = 0;
};

// ---- the reels

class JorvathSlotView : public LineSlotView {
 public:
  // What the others show decides, not what is still to come.
  bool Awaits(const LineOutput& output, int reel) const override {
    Result shown = Of(output);
    for (int cell : shown.RandomPrizePositions)
      if (cell >= 0 && static_cast<size_t>(cell) < shown.Window.size()) shown.Window[static_cast<size_t>(cell)] = -1;
    return LineSlotView::Awaits(shown, reel);
  }
  std::vector<std::string> LabelsOf(const LineOutput& output) const { return LineSlotView::TextsOf(output); }

 protected:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<Result>(output); }
  std::vector<int> Landing(const LineOutput& output) const override {
    std::vector<int> window = output.Window, hidden = prizeGame->prizes.symbols;
    hidden.push_back(config->inner.symbol);
    for (size_t cell = 0; cell < window.size(); ++cell)
      if (Of(output).TurnsOn(static_cast<int>(cell))) window[cell] = config->GetRandomIcon(hidden)->Id;
    return window;
  }
  std::vector<std::string> TextsOf(const LineOutput& output) const override {
    std::vector<std::string> texts = LabelsOf(output);
    for (size_t cell = 0; cell < texts.size(); ++cell)
      if (Of(output).TurnsOn(static_cast<int>(cell))) texts[cell].clear();
    return texts;
  }
  void PlanStops(const LineOutput& output) override {
    LineSlotView::PlanStops(output);
    powerSpin->Choose(Of(output));
  }

 private:
  Ref<JorvathPowerSpin> powerSpin = field("powerSpin");
};

Routine JorvathPowerSpin::CoPlay(LineOutputPtr output) {
  const Result& result = Of(*output);
  if (All().empty()) co_return;
  auto& view = dynamic_cast<JorvathSlotView&>(*View());
  std::vector<std::string> labels = view.LabelsOf(result);
  labels.resize(result.Window.size());
  landed = static_cast<int>(std::ranges::count_if(result.Window, [&](int symbol) { return IsPrize(symbol); })) - static_cast<int>(std::ranges::count_if(result.RandomPrizePositions, [&](int cell) { return At(PlaceOf(cell)) && IsPrize(result.Window[static_cast<size_t>(cell)]); }));
  std::vector<Routine> all;
  for (int cell : result.RandomPrizePositions) {
    if (!At(PlaceOf(cell))) continue;
    size_t at = static_cast<size_t>(cell);
    all.push_back(CoTurnOn(cell, {result.Window[at], labels[at]}, longest * static_cast<float>(all.size()) / static_cast<float>(All().size())));
  }
  for (const Routine& one : all) co_await one;
  view.ShowWindow(result.Window, labels);
  co_await Seconds(0.3);
}

// ---- respins

class JorvathRespinGame : public HoldAndWin {
 protected:
  RespinRound RoundOf(const LineOutput& output) const override {
    const Result& result = Of(output);
    if (result.Game.Respins.empty()) return {};
    RespinRound found{.start = {result.Window, dynamic_cast<JorvathSlotView&>(*view).LabelsOf(result)}, .left = result.RsLeft, .win = result.Game.Win, .grand = result.Game.Grand};
    for (const RespinAnswer& one : result.Game.Respins) found.respins.push_back(Usual(one));
    return found;
  }
  Routine CoWelcome() override {
    progressBar->Open(true);
    boat = static_cast<int>(std::ranges::count_if(round.start.symbols, [this](int symbol) { return game->prizes.Has(symbol); }));
    progressBar->Show(boat);
    return HoldAndWin::CoWelcome();
  }
  Routine CoLanded(Respin respin, std::vector<int> fresh) override {
    boat += static_cast<int>(fresh.size());
    Routine row = progressBar->CoFill(boat);
    co_await HoldAndWin::CoLanded(std::move(respin), std::move(fresh));
    co_await row;
  }
  // All of them once more, before their sum is told.
  Routine CoTotal() override {
    for (int cell : PrizeCells()) reels->ReelAt(cell)->ShowTwinAnimation(0, SlotWinLineAnimationType::Full);
    co_await Seconds(2);
    co_await HoldAndWin::CoTotal();
  }
  void OnClose() override {
    progressBar->Open(false);
    progressBar->Empty();
  }

 private:
  Ref<Meter> progressBar = field("progressBar");
  int boat = 0;  // prizes that it has been rowed for
};

const Component::Known<JorvathSlotView> view("JorvathSlotView");
const Component::Known<JorvathPowerSpin> power("JorvathPowerSpin");
const Component::Known<JorvathRespinGame> respins("JorvathRespinGame");

}  // namespace
}  // namespace games::jorvath
