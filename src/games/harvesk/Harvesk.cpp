// Harvesk, a meadow with bees. Jars of honey carry money. One that lands on a glowing cell turns a sunflower, which multiplies
// it or gives free spins; six of them begin respins in which they stay, and their sum is multiplied in the end.
#include "engine/base/Decimal.h"
#include "engine/base/Lists.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/cells/Standing.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/wheels/WheelPrizes.h"
#include "slots/kit/wheels/WheelScreen.h"

namespace games::harvesk {
using namespace slots;
namespace {

constexpr int usualPosition = 7;
using enum SlotWinLineAnimationType;

struct HarveskWheel {
  int Pos = field("pos", -1), Value = field("value");
  std::string Type = field("type");  // "mult", "spins", "inc_mult"
  double Win = field("win");
};

struct HarveskRespin {
  std::vector<int> BonusPos = field("bonus_pos"), NewPrizePos = field("new_prize_pos"), Windows = field("windows");
  std::vector<HarveskWheel> Wheels = field("wheels_rs");
  std::vector<std::string> WindowMisc = field("windowmisc");
  int RespinMultAll = field("respins_mult_all", 1), RespinsLeft = field("respins_left");

  std::vector<int> NonPrizeSymbols() const {  // those that turn
    std::vector<int> cells;
    for (int cell = 0; cell < static_cast<int>(Windows.size()); ++cell)
      if (Windows[static_cast<size_t>(cell)] == -1 || Contains(NewPrizePos, cell)) cells.push_back(cell);
    return cells;
  }
};

struct PlayHarveskOutputParam : LineOutput {
  struct HarveskSpecialRespins {
    int RespinTriggered = field("respins_triggered");
  };
  std::vector<int> BonusPositions = field("bonus_positions");
  std::vector<HarveskWheel> Wheels = field("wheels");
  std::vector<HarveskRespin> Respins = field("respins");
  HarveskSpecialRespins SpecialRespins = field("special_respins");
  double CreditWin = field("credit_win"), LineSum = field("spin_line_win");

  PlayHarveskOutputParam() {
    if (!AwardsFreeSpins()) Special.reset();
    SpinLineWin.reset();
    std::vector<HarveskWheel> inOrder;
    for (const HarveskWheel& one : Wheels) inOrder.insert(std::ranges::upper_bound(inOrder, one.Pos, {}, &HarveskWheel::Pos), one);
    Wheels = std::move(inOrder);
  }
  const std::vector<int>& LastWindow() const override { return Respins.empty() ? Window : Respins.back().Windows; }
};
using Result = PlayHarveskOutputParam;
const Result& Of(const LineOutput& output) { return dynamic_cast<const Result&>(output); }

// ---- cells that glow

class HarveskBonusPositions : public Standing {
 public:
  int CountNew(const std::vector<int>& cells) {
    return static_cast<int>(std::ranges::count_if(cells, [this](int cell) { return !At(PlaceOf(cell)); }));
  }
  // One after the other, each with its sound; the others grow dark.
  Routine CoLight(std::vector<int> cells) {
    for (const One& one : std::vector<One>(All()))
      if (std::ranges::none_of(cells, [&](int cell) { return PlaceOf(cell) == one.place; })) Remove(one.place);
    for (int cell : cells) {
      if (At(PlaceOf(cell)) || cell < 0) continue;
      Put(PlaceOf(cell));
      View()->PlaySound("Add_Bonus_Position");
      co_await Seconds(delayShowNextPosition);
    }
  }
  void ShowUsual() {
    Clear(0.1f);
    Put(PlaceOf(usualPosition));
  }
  void Darken(int cell) { Remove(PlaceOf(cell)); }

  const float delayShowNextPosition = field("delayShowNextPosition", 0.5f);
};

// ---- the wheel

class HarveskWheelOfFortune : public Component {
 public:
  Routine CoReveal(HarveskWheel won, std::string set) {
    wheel->Prizes()->Show(set);
    int stop = wheel->Prizes()->Find(won.Type + "|" + std::to_string(won.Value));
    if (stop < 0) co_return;  // what it brings counts all the same
    co_await wheel->CoOpen();
    co_await wheel->CoTurn(stop);
    co_await wheel->CoClose();
  }
  void Deactivate() {
    StopRoutines();
    wheel->CloseFast();
  }

 private:
  Ref<WheelScreen> wheel = field("wheel");
};

// Those of the reels. Money flies from the jar that has won it.
class HarveskBonusPositionFeature : public SpinFeature {
 public:
  HarveskBonusPositionFeature() : SpinFeature(When::WithBonus) {}
  double WinOf(const LineOutput& result) const override { return Of(result).CreditWin; }
  bool IsDue(const LineOutput& result) const override { return !Of(result).Wheels.empty(); }

  Routine CoPlay(LineOutputPtr output) override {
    double counted = 0;
    for (const HarveskWheel& one : Of(*output).Wheels) {
      auto [reel, row] = View()->ReelAndRow(one.Pos);
      if (!reel) continue;
      View()->PlaySound("Start_Wheel");
      View()->Dim(true);
      reel->ShowWinAnimationWithTwin(row, Full, true);
      co_await Seconds(View()->Config()->GetWinTime(Full));
      if (View()->IsInSeries()) positions->Darken(one.Pos);
      co_await wheelOfFortune->CoReveal(one, View()->IsInSeries() ? "FG" : "BG");
      if (one.Win > 0 && counted + one.Win <= Of(*output).CreditWin + 0.001) {
        counted += one.Win;
        View()->PlaySound("win_sector_fly");
        co_await FlyAmount(services::AmountText(one.Win), reel->GetTwinSymbol(row)->Host()->WorldCenter(), panel, 0.7f);
        View()->DataStorage()->SetWin((Decimal(View()->DataStorage()->Win()) + Decimal(one.Win)).ToDouble());
        co_await Seconds(0.5);
      }
      co_await View()->CoBrighten();
      View()->HideTwins();
    }
  }
  void Stop() override {
    SpinFeature::Stop();
    wheelOfFortune->Deactivate();
  }

 private:
  Ref<HarveskWheelOfFortune> wheelOfFortune = field("wheelOfFortune");
  Ref<HarveskBonusPositions> positions = field("positions");
  Ref<Object> panel = field("panel");
};

// ---- respins

class HarveskRespins : public HoldAndWin {
 protected:
  // A wheel makes its jar worth more: that stays written on it.
  RespinRound RoundOf(const LineOutput& output) const override {
    const Result& result = Of(output);
    if (result.Respins.empty()) return {};
    double bet = view->DataStorage()->Bet();
    RespinRound found{.start = {result.Window, game->prizes.Read(result.WindowMisc, bet)}, .left = result.SpecialRespins.RespinTriggered};
    found.win = std::max(0.0, (Decimal(result.CumulWin) - Decimal(view->WonBefore()) - Decimal(result.LineSum) - Decimal(result.CreditWin)).ToDouble());
    std::map<int, Decimal> more;
    auto written = [&](int cell, const std::string& text) { return more.contains(cell) ? (Decimal(game->prizes.Worth(text, bet)) + more[cell]).Text() : text; };
    for (const HarveskRespin& one : result.Respins) {
      Respin respin{one.NonPrizeSymbols(), {one.Windows, game->prizes.Read(one.WindowMisc, bet)}, one.RespinsLeft};
      std::vector<std::string>& texts = respin.landed.prizes;
      texts.resize(one.Windows.size());
      for (int cell = 0; cell < static_cast<int>(texts.size()); ++cell) texts[static_cast<size_t>(cell)] = written(cell, texts[static_cast<size_t>(cell)]);
      for (const HarveskWheel& wheel : one.Wheels) {
        if (wheel.Win <= 0 || wheel.Pos < 0 || static_cast<size_t>(wheel.Pos) >= texts.size()) continue;
        more[wheel.Pos] = more[wheel.Pos] + Decimal(wheel.Win);
        respin.changes.push_back({wheel.Pos, (Decimal(game->prizes.Worth(texts[static_cast<size_t>(wheel.Pos)], bet)) + Decimal(wheel.Win)).Text()});
      }
      found.respins.push_back(std::move(respin));
    }
    const HarveskRespin& last = result.Respins.back();
    std::vector<std::string> texts = game->prizes.Read(last.WindowMisc, bet);
    for (int cell = 0; cell < static_cast<int>(std::min(texts.size(), last.Windows.size())); ++cell)
      if (double worth = game->prizes.Worth(written(cell, texts[static_cast<size_t>(cell)]), bet); worth > 0 && game->prizes.Has(last.Windows[static_cast<size_t>(cell)])) found.pays.push_back({cell, worth});
    return found;
  }

  Routine CoWelcome() override {
    step = 0;
    positions->Clear();
    multiplier->SetText("x1");
    return HoldAndWin::CoWelcome();
  }
  Routine CoRespin(Respin respin) override {
    if (const HarveskRespin* now = Now()) co_await positions->CoLight(now->BonusPos);
    if (multiply->GetAlpha() == 0) FadeTo(multiply, 1, 0.3f);
    co_await HoldAndWin::CoRespin(std::move(respin));
    ++step;
  }
  Routine CoLanded(Respin respin, std::vector<int> fresh) override {
    co_await HoldAndWin::CoLanded(std::move(respin), std::move(fresh));
    const HarveskRespin* now = Now();
    std::vector<HarveskWheel> wheels = now ? now->Wheels : std::vector<HarveskWheel>();
    int by = now ? now->RespinMultAll : 1;
    for (const HarveskWheel& one : wheels) {
      if (!reels->ReelAt(one.Pos)) continue;
      view->PlaySound("Start_Wheel");
      reels->ReelAt(one.Pos)->ShowTwinAnimation(0, Full);
      co_await Seconds(view->Config()->GetWinTime(Full));
      co_await wheelOfFortune->CoReveal(one, "RS");
      if (one.Type != "inc_mult") continue;
      multiplier->SetText("x" + std::to_string(by));
      co_await PunchScale(multiplier->Host(), {0.6f, 0.6f}, 0.7f, 3);
    }
  }
  // The sum of the jars stands there; now all of this spin is multiplied.
  Routine CoTotal() override {
    const Result& result = Of(*view->Output());
    double whole = (Decimal(result.CumulWin) - Decimal(view->WonBefore())).ToDouble();
    if (!result.Respins.empty() && result.Respins.back().RespinMultAll > 1) {
      view->PlaySound("win_sector_fly");
      co_await PunchScale(multiplier->Host(), {0.9f, 0.9f}, 0.9f, 3);
      ShowWin(round.win);
      co_await Seconds(1);
    }
    view->PlaySound("Respins_Summary_Win");
    if (total) total->Activate(whole);
    while (total && total->IsActive()) co_await NextFrame();
    ShowWin(round.win);
  }
  void OnClose() override {
    wheelOfFortune->Deactivate();
    KillTweens(multiply);
    multiply->SetAlpha(0);
    if (view->IsActiveView() && !view->IsInSeries()) positions->ShowUsual();
  }

 private:
  const HarveskRespin* Now() const {
    LineOutputPtr output = view->Output();
    return output && step < Of(*output).Respins.size() ? &Of(*output).Respins[step] : nullptr;
  }
  Ref<HarveskWheelOfFortune> wheelOfFortune = field("wheelOfFortune");
  Ref<HarveskBonusPositions> positions = field("positions");
  Ref<Text> multiplier = field("multiplier");
  Ref<CanvasGroup> multiply = field("multiply");
  size_t step = 0;
};

// ---- the reels

class HarveskSlotView : public LineSlotView {
 public:
  void Init(SlotDataStorage* storage, GameName name) override {
    LineSlotView::Init(storage, name);
    positions->ShowUsual();
  }
  void UpdateDataOnRecover() override {
    LineSlotView::UpdateDataOnRecover();
    if (LineOutputPtr result = Output(); result && IsInSeries()) positions->CoLight(Of(*result).BonusPositions);
  }

 protected:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<Result>(output); }
  // The reels wait until it is known where jars win most.
  void PlanStops(const LineOutput& output) override {
    LineSlotView::PlanStops(output);
    if (!IsInSeries()) return;
    const std::vector<int>& cells = Of(output).BonusPositions;
    std::vector<float> longer(static_cast<size_t>(config->reelsAmount));
    longer.front() = positions->delayShowNextPosition * static_cast<float>(positions->CountNew(cells));
    WaitFrom(0, longer);
    positions->CoLight(cells);
  }
  void LeaveSeries() override {
    LineSlotView::LeaveSeries();
    positions->ShowUsual();
  }

 private:
  Ref<HarveskBonusPositions> positions = field("positions");
};

const Component::Known<HarveskSlotView> view("HarveskSlotView");
const Component::Known<HarveskBonusPositions> positions("HarveskBonusPositions");
const Component::Known<HarveskWheelOfFortune> wheel("HarveskWheelOfFortune");
const Component::Known<HarveskBonusPositionFeature> feature("HarveskBonusPositionFeature");
const Component::Known<HarveskRespins> respins("HarveskRespins");

}  // namespace
}  // namespace games::harvesk
