// Delvorra, a palace garden. Elephants and peacocks that land walk to their places beside the reels; three of a kind
// begin free spins of their own: elephants bring towers that slide into view, peacocks towers with money, and both
// together both.
#include "engine/base/Decimal.h"
#include "engine/base/Random.h"
#include "engine/motion/TweenAnimation.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/cells/NudgedReels.h"
#include "slots/kit/prizes/Meter.h"
#include "slots/kit/round/WinOnTop.h"

namespace games::delvorra {
using namespace slots;
namespace {

constexpr int wild = 0, lotus = 10, elephant = 11, peacock = 12, rich = 14, both = 23, width = 5, rows = 4,
              lastReel = width - 1;
using enum SlotWinLineAnimationType;

bool IsTower(int symbol) { return symbol == wild || symbol == rich; }

struct PlayDelvorraOutputParam : LineOutput {
  // The window after towers have slid into view. `WindowMisc` has the texts for it.
  std::vector<int> After = field("window_after_expand");
  std::vector<std::string> Texts;   // the same texts, at the places where the reels first stop
  std::array<int, width> Nudges{};  // how many rows each reel is nudged down; below 0: up
  Decimal Credits = field("sum_credits"), ScatterMoney = 0;

  PlayDelvorraOutputParam() {
    Decimal lines = field("spin_line_win");
    Decimal win = Mode == "BG" ? CumulWin : field("fspin_win");
    ScatterMoney = std::max<Decimal>(0, win - lines - Credits);
    FreeSpinKind = NextMode();
    WindowMisc.resize(Window.size());
    Texts = WindowMisc;
    bool isWhole = Window.size() == rows * width && After.size() == Window.size();
    if (!isWhole) After = Window;
    for (int reel = 0; isWhole && reel < width; ++reel) Compare(reel);
  }
  const std::vector<int>& LastWindow() const override { return After; }
  Decimal ScattersWin() const override { return Special ? ScatterMoney : 0; }
  std::string NextMode() const {
    if (Mode != "BG" || !Special) return Mode;
    return Special->Symb == elephant ? "FG0" : Special->Symb == peacock ? "FG1" : Special->Symb == both ? "FG2" : Mode;
  }
  int Count(int symbol, int before) const {  // how many of these symbols are on the reels before this one
    int count = 0;
    for (int cell = 0; cell < std::ssize(Window); ++cell) count += cell % width < before && Window[cell] == symbol;
    return count;
  }

 private:
  // A tower may be partly above the window, or partly below it. Finds out by how many rows its reel is nudged until all
  // of it shows.
  void Compare(int reel) {
    auto at = [=](int row) { return static_cast<size_t>(row * width + reel); };
    auto differs = [&](int row) {
      return After[at(row)] != Window[at(row)] && !(IsTower(After[at(row)]) && IsTower(Window[at(row)]));
    };
    int& by = Nudges[reel];
    if (differs(0)) by = !differs(1) ? -1 : !differs(2) ? -2 : -3;
    else if (differs(3)) by = !differs(2) ? 1 : !differs(1) ? 2 : 3;
    for (int row = 0; row < rows; ++row) {
      int end = row + by;
      bool stays = end >= 0 && end < rows;
      Texts[at(row)] = stays ? WindowMisc[at(end)] : "";
      if (stays && After[at(end)] == rich && Window[at(row)] == wild) Window[at(row)] = rich;
    }
  }
};
const PlayDelvorraOutputParam& Own(const LineOutput& output) { return Of<PlayDelvorraOutputParam>(output); }

struct DelvorraRules : LineRules {
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override {
    const auto& result = Own(output);
    int need = View()->Config()->anticipationSymbolsAmount - 1;
    return View()->IsFreeSpins() ? result.Count(lotus, reel) > 0
                                 : result.Count(elephant, reel) >= need || result.Count(peacock, reel) >= need;
  }
  // In free spins that both animals have won, towers with money are on the strips, too.
  void ChangeStrip(std::vector<int>& strip, int, const LineOutput*) const override {
    if (View()->FreeSpinKindNow() != "FG2") return;
    for (size_t at = size_t(Random::Shared().Next(every)); at < strip.size(); at += size_t(every))
      if (strip[at] > wild && strip[at] < lotus) strip[at] = rich;
  }
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override {
    return View()->OwnPrizes().Read(Own(output).Texts, View()->PlayedBet());
  }

  static constexpr int every = 29;
};

// An elephant or peacock that lands walks to its place beside the reels. When two are there, they wait for the third.
// The round goes on once all have arrived.
class Guests : public SpinFeature {
 public:
  void OnSpin() override {
    if (View()->IsFreeSpins()) return;
    for (const Ref<Meter>& one : {elephants, peacocks}) one->Empty();
    landed = {};
    unheard = 0;
    isForced = false;
  }
  void OnReelStop(int reel) override;
  Routine CoPlay(LineOutputPtr) override {
    while (elephants->IsBusy() || peacocks->IsBusy()) co_await NextFrame();
  }
  void Stop() override {
    SpinFeature::Stop();
    for (const Ref<Meter>& one : {elephants, peacocks}) one->Empty();
  }

 private:
  void Sound(bool alternates) {
    std::string name = "Coin_Fly_" + std::to_string(std::min(3, std::max(landed[0], landed[1])));
    if (alternates && !std::exchange(isSecond, !isSecond)) name += "A";
    View()->PlaySound(name, false);
    unheard = 0;
  }

  Ref<Meter> elephants = field("elephants"), peacocks = field("peacocks");
  Template elephantWalks = field("elephant"), peacockWalks = field("peacock");
  float flight = field("flight", 0.7f);
  std::array<int, 2> landed{};
  int unheard = 0;
  bool isForced = false, isSecond = false;
};

void Guests::OnReelStop(int reel) {
  LineOutputPtr result = View()->Output();
  if (View()->IsFreeSpins() || !result) return;
  isForced |= View()->ReelsSpinner()->State() == ReelState::ForceStopping;
  if (reel == lastReel || isForced)
    for (const Ref<Meter>& one : {elephants, peacocks}) one->AllowAnticipation(false);
  for (int cell = reel; cell < static_cast<int>(result->Window.size()); cell += width) {
    int symbol = result->Window[cell];
    if (symbol != elephant && symbol != peacock) continue;
    auto [strip, row] = View()->Board().ReelAndRow(cell);
    if (!strip || !strip->GetTwinSymbol(row)) continue;
    if (!isForced) strip->ShowWinAnimationWithTwin(row, Short, true);
    (symbol == elephant ? elephants : peacocks)
        ->CoCollect(symbol == elephant ? elephantWalks : peacockWalks, Host(),
                    strip->GetTwinSymbol(row)->Host()->WorldCenter(), flight, Random::Shared().Range(60.0f, 140.0f));
    ++landed[symbol == peacock];
    ++unheard;
  }
  if (unheard && (!isForced || reel == lastReel)) Sound(!isForced);
}

// Towers slide into view.
class Towers : public NudgedReels {
 public:
  Routine CoPlay(LineOutputPtr result) override {
    if (Own(*result).After != Own(*result).Window) co_await CoEnter(result);
  }

 protected:
  std::vector<Nudge> NudgesOf(const LineOutput& result) const override {
    return {{{}, std::vector<int>(Own(result).Nudges.begin(), Own(result).Nudges.end())}};
  }
  std::vector<std::string> Texts(const LineOutput& result, bool after) const override {
    return View()->OwnPrizes().Read(after ? result.WindowMisc : Own(result).Texts, View()->PlayedBet());
  }

 private:
  Routine CoEnter(LineOutputPtr result) {
    const auto& nudges = Own(*result).Nudges;
    if (std::ranges::any_of(nudges, [](int by) { return by != 0; })) {
      co_await CoNudge(result, std::vector<int>(nudges.begin(), nudges.end()));
      co_await Seconds(static_cast<double>(rest));
    }
    Settle(*result);
  }

  float rest = field("rest", 0.5f);
};

// Adds the money on towers to the win of the lines. Whoever has cut the lines short goes on at once.
class Treasure : public WinOnTop {
 public:
  void OnSpin() override { isHurried = false; }
  void OnLinesSkipped() override { isHurried = true; }
  Routine CoPlay(LineOutputPtr result) override {
    if (!isHurried) co_await WinOnTop::CoPlay(result);
  }

 protected:
  Parts PartsOf(const LineOutput& result) const override { return {Own(result).Credits, 1}; }
  void ShowTimes() override {}
  void ShowMoney() override {
    LineOutputPtr result = View()->Output();
    View()->Dim(true);
    View()->PlaySound("Wild_Prizes");
    for (int cell = 0; cell < static_cast<int>(result->LastWindow().size()); ++cell) {
      auto [reel, row] = View()->Board().ReelAndRow(cell);
      if (result->LastWindow()[cell] != rich || !reel || !reel->GetTwinSymbol(row)) continue;
      reel->ShowWinAnimationWithTwin(row, Full, true);
    }
  }
  void OnPaid() override {
    View()->Dim(false);
    View()->HideTwins();
  }

 private:
  bool isHurried = false;
};

// Animates the symbols that have won the free spins, and the places of these animals beside the reels.
class Award : public FreeSpinAward {
 protected:
  Routine CoScatters() override {
    int by = output->Special ? output->Special->Symb : 0;
    bool hasElephants = by == elephant || by == both, hasPeacocks = by == peacock || by == both;
    const std::vector<int>& window = output->LastWindow();
    co_await Seconds(config->GetWinTime(Short));
    for (int cell = 0; cell < static_cast<int>(window.size()); ++cell)
      if (int symbol = window[cell];
          symbol == lotus || (symbol == elephant && hasElephants) || (symbol == peacock && hasPeacocks))
        ScattersFirstAnimationStarted.Raise(cell % width, cell / width);
    game->sounds.Play("Feature");
    if (hasElephants) elephants->Play("won");
    if (hasPeacocks) peacocks->Play("won");
    co_await Seconds(config->GetWinTime(Full));
  }

 private:
  Ref<TweenAnimation> elephants = field("elephants"), peacocks = field("peacocks");
};

const Component::Known<DelvorraRules> rules;
const Results::Known<PlayDelvorraOutputParam> result("delvorra");
const Component::Known<Guests> guests("DelvorraGuests");
const Component::Known<Towers> towers("DelvorraTowers");
const Component::Known<Treasure> treasure("DelvorraTreasure");
const Component::Known<Award> award("DelvorraAward");

}  // namespace
}  // namespace games::delvorra
