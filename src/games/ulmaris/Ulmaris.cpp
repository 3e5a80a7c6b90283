// Ulmaris, a trench where no light reaches. Jellyfish asleep on neighbouring reels bring free spins. The anglerfish
// wakes some with its light: they shine, and stand for every other symbol. Those that brought free spins stay where
// they woke, and the reels turn below them.
#include "engine/device/Display.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace games::ulmaris {
using namespace slots;
namespace {

constexpr int wild = 0, scatter = 10, wildScatter = 11;
constexpr int waking = 110, settling = 111, stirring = 112;  // while one becomes another
using enum SlotWinLineAnimationType;

struct PlayUlmarisOutputParam : LineOutput {
  std::vector<int> Scatters = field("scatters");          // that have landed
  std::vector<int> WildScatters = field("wildscatters");  // those of them that wake
  std::vector<int> AllStickyWilds = field("all_stickywilds");
  bool Retrigger = field("retrigger");

  PlayUlmarisOutputParam() {
    if (std::vector<int> landed = field("window_aft_inners_replacement"); !landed.empty()) Window = landed;
    std::vector<int> final = field("final_window");
    Last = final.size() == Window.size() ? final : Window;
    auto isCell = [this](int cell) { return cell >= 0 && static_cast<size_t>(cell) < Window.size(); };
    for (std::vector<int>* cells : {&Scatters, &WildScatters, &AllStickyWilds})
      std::erase_if(*cells, [&](int cell) { return !isCell(cell); });
    if (Special) {
      int active = field("active_scatters", Special->Degree), more = field("retrigger_num");
      Special->FsWin = Retrigger ? more : 2 * active;
      std::erase_if(Special->Pos, [&](int cell) { return !isCell(cell); });
    }
    Window = Last;  // all sleep until the reels stand
    for (int cell : Scatters)
      if (int& symbol = Window[cell]; symbol == wild || symbol == wildScatter) symbol = scatter;
    for (int cell : WildScatters) Last[cell] = wildScatter;
    for (int cell : Kept()) Last[cell] = wild;
  }

  // The cells that stay wild from now on. In the base game those that have woken, and brought free spins.
  std::vector<int> Kept() const {
    if (Mode != "BG") return AllStickyWilds;
    std::vector<int> kept;
    for (int cell : WildScatters)
      if (AwardsFreeSpins() && Holds(Special->Pos, cell) && (AllStickyWilds.empty() || Holds(AllStickyWilds, cell)))
        kept.push_back(cell);
    return kept;
  }
  static bool Holds(const std::vector<int>& cells, int cell) { return std::ranges::count(cells, cell) > 0; }
};

// The jellyfish that stay, above the reels.
class Lamps : public ReelOverlay {
 public:
  void OnRecover(const LineOutput& result) override {
    if (View()->IsFreeSpins()) Keep(Of<PlayUlmarisOutputParam>(result).Kept(), false);
  }
  // They wake, all at once: new ones, and those below a lamp.
  Routine CoPlay(LineOutputPtr result) override {
    const auto& own = Of<PlayUlmarisOutputParam>(*result);
    if (own.WildScatters.empty()) co_return;
    bool isNew = false;
    Vec2 from = (Display::Shared().IsPortrait() ? character : angler)->WorldCenter();
    for (int cell : own.WildScatters) {
      if (At(PlaceOf(cell))) continue;
      isNew = true;
      Fly(light, trailParent, from, View()->Board().PlaceOf(cell), flight, 60);
    }
    if (isNew) toast->Teach();
    co_await Seconds(isNew ? flight : afterDelay);
    for (int cell : own.WildScatters) Change(cell, At(PlaceOf(cell)) ? stirring : waking, wildScatter);
    View()->PlaySound(isNew ? "Scatter_To_WildScatter" : "Wild_To_WildScatter");
    co_await Seconds(afterDelay);
    for (int cell : own.WildScatters) Remove(PlaceOf(cell));
    co_await Seconds(changeTime - afterDelay);
    Show(own.WildScatters, wildScatter);
    co_await Seconds(shineTime);
    for (int cell : own.WildScatters) Hide(cell);
    Remember();
    co_await Seconds(afterDelay);
  }

  // And from now on they stay.
  Routine CoSettle(LineOutputPtr result) {
    std::vector<int> cells;
    for (int cell : Of<PlayUlmarisOutputParam>(*result).Kept()) {
      if (At(PlaceOf(cell))) continue;
      cells.push_back(cell);
      Change(cell, settling, wild);
    }
    if (cells.empty()) co_return;
    View()->PlaySound("WildScatter_To_Wild");
    co_await Seconds(changeTime);
    Keep(cells, true);
    for (int cell : cells) Hide(cell);
    Remember();
    co_await Seconds(afterDelay);
  }

  void Keep(const std::vector<int>& cells, bool isNew) {
    for (int cell : cells) {
      Put(PlaceOf(cell), wild, isNew);
      if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) reel->UpdateSymbolData(row, wild);
    }
  }

 private:
  void Change(int cell, int by, int into) {
    auto [reel, row] = View()->Board().ReelAndRow(cell);
    if (!reel) return;
    reel->HideSymbol(row);
    reel->UpdateSymbolData(row, into, {}, false);
    reel->ShowWinAnimationWithTwin(row, Full, reel->GenerateSlotIconDataWithMeta(by));
  }
  void Show(const std::vector<int>& cells, int symbol) {
    for (int cell : cells)
      if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) {
        reel->StopWinAnimationWithTwin(row);
        reel->ShowWinAnimationWithTwin(row, Short, reel->GenerateSlotIconDataWithMeta(symbol));
        reel->PlayBurst(row);
      }
  }
  void Hide(int cell) {
    if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) {
      reel->StopWinAnimationWithTwin(row);
      reel->HideTwin(row, true);
    }
  }

  void Remember() {  // a spin that is refused comes back to what stands there
    std::vector<int> window;
    for (int cell = 0; cell < View()->Config()->reelsAmount * View()->Config()->symbolsPerReel; ++cell)
      if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel && reel->GetSymbolInfo(row))
        window.push_back(reel->GetSymbolInfo(row)->Id);
    View()->SetFinalSymbols(window);
  }

  Ref<Toast> toast = field("toast");  // what waking means
  Ref<Object> trailParent = field("trailParent"), angler = field("angler"),
              character = field("character");  // whose light wakes them; upright
  Template light = field("light");
  float flight = field("flight", 0.45f);
  float changeTime = field("changeTime", 0.75f), shineTime = field("shineTime", 0.6f),
        afterDelay = field("afterDelay", 0.3f);
};

// After the lines of a free spin whoever has woken stays. More free spins are told first.
class Settling : public SpinFeature {
 public:
  Settling() : SpinFeature(When::AfterLines) {}
  Routine CoPlay(LineOutputPtr result) override {
    if (View()->IsFreeSpins() && !result->AwardsFreeSpins()) co_await lamps->CoSettle(result);
  }

 private:
  Ref<Lamps> lamps = field("lamps");
};

// It goes dark around the reel that is waited for.
class Dark : public ReelOverlay {
 public:
  void OnAnticipate(int reel) override {
    for (int i = 0; i < View()->ReelsSpinner()->ReelsCount(); ++i)
      if (i != reel) Put({i});
    Remove({reel});
  }
  void OnReelStop(int reel) override {
    IReelsSpinner& spinner = *View()->ReelsSpinner();
    LineOutputPtr result = View()->Output();
    if (!result || !spinner.SpinningReels() || spinner.State() == ReelState::ForceStopping ||
        !View()->HasAnticipation(*result, reel + 1))
      Clear();
  }
};

// An unbroken row of sleepers from the left may still bring free spins.
struct UlmarisRules : LineRules {
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override {
    return reel > View()->Config()->firstAnticipationReel && HasRow(output, reel);
  }
  bool HasLandAnimation(int symbol, int reel, bool) const override {
    LineOutputPtr output = View()->Output();
    return symbol == scatter && output && HasRow(*output, reel + 1);
  }

 private:
  bool HasRow(const LineOutput& result, int reels) const {
    for (int reel = 0; reel < reels; ++reel)
      if (!View()->ScattersOn(result, reel)) return false;
    return true;
  }
};

// The trench lights up, and only then the jellyfish find their places.
class UlmarisAward : public FreeSpinAward {
 protected:
  Routine CoScatters() override {
    for (int cell : output->Special->Pos)
      ScattersFirstAnimationStarted.Raise(cell % config->reelsAmount, cell / config->reelsAmount);
    game->sounds.Play("Feature");
    co_await Seconds(config->GetWinTime(Full));
  }
  Routine CoFirstAward() override {
    co_await FreeSpinAward::CoFirstAward();
    if (output->FsLeft <= 0) co_return;  // no spins are left for which anybody could stay
    View().StartFreeSpins(output->FsLeft);
    co_await Seconds(0.4);
    co_await lamps->CoSettle(output);
  }
  Routine CoAdditionalAward() override {
    co_await FreeSpinAward::CoAdditionalAward();
    co_await lamps->CoSettle(output);
  }

 private:
  Ref<Lamps> lamps = field("lamps");
};

const Component::Known<UlmarisRules> rules;
const Results::Known<PlayUlmarisOutputParam> result("ulmaris");
const Component::Known<Lamps> lamps("UlmarisLamps");
const Component::Known<Dark> dark("UlmarisDark");
const Component::Known<Settling> settled("UlmarisSettling");
const Component::Known<UlmarisAward> award;

}  // namespace
}  // namespace games::ulmaris
