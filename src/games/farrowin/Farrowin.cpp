// Farrowin, a waterhole where all animals drink. An elephant on the last reel sprays water at whatever is on the screen:
// prizes count into the win, and a drum begins one of four kinds of free games. One of them, the night, has empty reels.
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "slots/kit/prizes/PrizeCollector.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::farrowin {
using namespace slots;
namespace {

constexpr int width = 5, lastReel = width - 1;
constexpr int prize = 9, covered = 10, elephant = 11, blank = 12, firstDrum = 13, uncovered = 17;
const std::map<std::string_view, int> drums = {{"FG0", 13}, {"FG1", 14}, {"FG2", 15}, {"FG3", 16}};

bool IsDrum(int symbol) { return symbol >= 13 && symbol <= 16; }

struct PlayFarrowinOutputParam : LineOutput {
  std::string PrizeMode = field("prize_mode");      // "win": the elephant collects

  PlayFarrowinOutputParam() {
    if (WindowCr.empty()) WindowCr = raw("reels").Text();
    SpinLineWin.reset();  // what counts by a moment follows from the whole win, and from what is still to be collected
    for (size_t cell = 0; cell < Window.size(); ++cell) {
      if (Window[cell] != covered) continue;
      std::string text = At(WindowMisc, cell);
      auto drum = drums.find(text.substr(0, text.find('|')));
      Window[cell] = drum == drums.end() ? prize : drum->second;
    }
  }
  bool HasPrizes() const {
    return std::ranges::any_of(WindowMisc, [](const std::string& text) { return !text.empty(); });
  }
  bool IsNight() const { return Mode == "FG2"; }
  int Elephant() const {  // its place on the last reel, or -1
    for (size_t cell = lastReel; cell < Window.size(); cell += width)
      if (Window[cell] == elephant) return static_cast<int>(cell);
    return -1;
  }
};

class FarrowinSlotView : public LineSlotView {
 public:
  // As soon as there is something to drink, everybody looks whether the elephant comes. By night nobody sees so far.
  bool Awaits(const LineOutput& output, int reel) const override {
    return reel == lastReel && !Of<PlayFarrowinOutputParam>(output).IsNight() && Holding(output) > 0;
  }
  int Holding(const LineOutput& output) const {  // reels with gourds or drums
    int holding = 0;
    for (int one = 0; one < lastReel; ++one)
      for (size_t cell = static_cast<size_t>(one); cell < output.Window.size(); cell += width)
        if (output.Window[cell] == prize || IsDrum(output.Window[cell])) {
          ++holding;
          break;
        }
    return holding;
  }

  void SpinReels() override {
    isAwaited = false;
    LineSlotView::SpinReels();
  }

  // Stopped by hand all reels land with one sound.
  void ReelStopping(int index) override {
    if (reelsSpinner->State() != ReelState::ForceStopping) LineSlotView::ReelStopping(index);
    else if (index == lastReel) CoForcedStopSound();
  }

  // Gourds and drums land heavily, and an elephant more so.
  void OnReelStop(int index) override {
    bool isForced = reelsSpinner->State() == ReelState::ForceStopping, isHeavy = false;
    LineSlotView::OnReelStop(index);
    LineOutputPtr result = Output();
    if (!IsActiveView() || !result) return;
    ReelBase* reel = reelsSpinner->ReelAt(index);
    for (int row = 0; row < config->RowsOn(index); ++row) {
      const SlotIcon* symbol = reel->GetSymbolInfo(row);
      isHeavy |= symbol && (symbol->Id == prize || IsDrum(symbol->Id));
      if (!symbol || !IsDrum(symbol->Id)) continue;
      reel->ShowWinAnimationWithTwin(row, SlotWinLineAnimationType::Short, true);
      if (!isForced) PlaySound("FG_Hit");
    }
    bool isMet = index == lastReel && isAwaited && Of<PlayFarrowinOutputParam>(*result).Elephant() >= 0;
    if (isMet && isForced) PlaySound(ForcedSound(result->Window));
    if (isMet) Shake(8);
    else if (isHeavy && isAwaited && !isForced) Shake(3);
  }

  void DestroyGame() override {
    KillTweens(shaken, true);
    for (const char* layer : {"Activator_Hit", "Activator_fly", "FG_Hit"}) Sounds().Stop(layer);
    LineSlotView::DestroyGame();
  }

 protected:
  bool IsCelebrated(int symbol, int reel) const override { return symbol == elephant && reel == lastReel && isAwaited; }
  void PlanStops(const LineOutput& output) override {
    isAwaited = Of<PlayFarrowinOutputParam>(output).HasPrizes();
    if (Holding(output) >= config->anticipationSymbolsAmount - 1) LineSlotView::PlanStops(output);  // worth his way
  }

  // What is covered becomes a prize or a drum, and only passes by.
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override {
    LineSlotView::ChangeStrip(strip, reel, result);
    auto own = drums.find(IsInSeries() ? series->Name() : "");
    for (int& symbol : strip)
      if (symbol == covered)
        symbol = Random::Shared().Chance(0.6) ? uncovered
                 : own != drums.end()         ? own->second
                                              : firstDrum + Random::Shared().Next(4);
  }

  // The spin that brings free games names its own strips, not theirs.
  std::string StripsOf(const LineOutput& output) const override {
    std::string own = IsInSeries() && output.Mode == "BG" ? series->Now().strips : "";
    return own.empty() ? LineSlotView::StripsOf(output) : own;
  }

  void EnterSeries(int spins) override {
    LineSlotView::EnterSeries(spins);
    if (series->Name() == "FG2") ShowWindow(std::vector<int>(size_t(width * 3), blank), {});
  }

  void OnFreeSpinsAdded(int left) override {
    LineSlotView::OnFreeSpinsAdded(left);
    PlaySound("Spin_Counter_Update");
  }

  // Each animal that has won is heard.
  Routine CoShowLines(SlotWinLineAnimationType type) override {
    std::set<int> animals;
    LineOutputPtr result = Output();
    for (const LineWin& win : result->LineWins)
      for (int cell : CellsOf(win))
        if (auto [reel, row] = ReelAndRow(cell); const SlotIcon* symbol = reel ? reel->GetSymbolInfo(row) : nullptr)
          if (symbol->Id >= 1 && symbol->Id <= 4) animals.insert(symbol->Id);
    if (!animals.empty()) animals.erase(animals.begin());  // the first is what the lines sound like
    for (int one : animals) PlaySound(Sounds().OfLines({one}));
    return LineSlotView::CoShowLines(type);
  }

 private:
  Routine CoForcedStopSound() {
    co_await Seconds(Suspense::soundDelay);
    PlaySound("reels_forced_stop");
  }

  // All that the elephant meets is heard at once.
  static std::string ForcedSound(const std::vector<int>& window) {
    bool hasDrum = std::ranges::any_of(window, IsDrum), hasPrize = std::ranges::find(window, prize) != window.end();
    return std::string("Forced_") + (hasDrum ? "FG_" : "") + (hasPrize ? "Prize_" : "") + "Activator_Hit";
  }

  void Shake(float strength) {
    KillTweens(shaken, true);
    Vec2 place = shaken->LocalPosition();
    ShakePosition(shaken, 0.2f, {strength, strength}, 58).OnComplete([this, place] {
      shaken->SetLocalPosition(place);
    });
  }
  Ref<Object> shaken = field("shaken");
  bool isAwaited = false;  // the elephant: there is something to spray at
};

// She reaches all there is.
class Elephant : public PrizeCollector {
 protected:
  std::vector<Haul> HaulsOf(const LineOutput& output) const override {
    const PlayFarrowinOutputParam& result = Of<PlayFarrowinOutputParam>(output);
    bool collects = when == When::BeforeFreeSpins ? result.AwardsFreeSpins() : result.PrizeMode == "win";
    if (!collects || result.Elephant() < 0) return {};
    Haul all{result.Elephant()};
    for (int cell = 0; cell < static_cast<int>(result.Window.size()); ++cell)
      if (result.Window[cell] == prize || IsDrum(result.Window[cell])) all.cells.push_back(cell);
    return {all};
  }
};

const Component::Known<FarrowinSlotView> view;
const Results::Known<PlayFarrowinOutputParam> result("farrowin");
const Component::Known<Elephant> collector("FarrowinElephant");

}  // namespace
}  // namespace games::farrowin
