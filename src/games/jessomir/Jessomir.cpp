// Jessomir, the god of a drowned temple. His tridents land on the first reel, and each draws the pearls of its own row:
// money, jackpots and free spins. Pearls that none of them reaches go dark.
#include "engine/base/Lists.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/prizes/PrizeCollector.h"
#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

namespace games::jessomir {
using namespace slots;
namespace {

constexpr int pearl = 11, width = 5;

struct PlayJessomirOutputParam : LineOutput {
  std::vector<int> Activators = field("activators"), Won = field("WinPrizesPositions"),
                   MoneyPositions = field("money_pos");
  std::vector<Decimal> Money = field("money_prize");  // of those

  PlayJessomirOutputParam() {
    if (WindowCr.empty()) WindowCr = "reels_" + raw("reels").Text("0");
    CumulWin = field("total_win", CumulWin);  // with what this spin adds
    for (std::vector<int>* places : {&Activators, &Won})
      std::erase_if(*places, [this](int cell) { return cell < 0 || static_cast<size_t>(cell) >= Window.size(); });
  }
  int Farthest() const {  // reel that a trident or one of its pearls stands on
    int reel = -1;
    for (const std::vector<int>* places : {&Activators, &Won})
      for (int cell : *places) reel = std::max(reel, cell % width);
    return reel;
  }
  bool Reaches(int reel) const {
    return std::ranges::any_of(Won, [=](int cell) { return cell % width == reel; });
  }
  std::vector<int> RowOf(int activator) const {
    std::vector<int> found;
    for (int cell : Won)
      if (cell / width == activator / width) found.push_back(cell);
    return found;
  }
};

// A pearl is white, so grey alone wouldn't show that it is lost. It stays dark until it has left the reels.
class JessomirSymbol : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override {
    PrizeSymbol::UpdateData(data);
    if (isDark) ApplyVisualEffect(false);
  }
  void ApplyVisualEffect(bool isOn) override {
    isDark = isOn;
    PrizeSymbol::ApplyVisualEffect(isOn);
    float light = isOn ? 0.4f : 1.0f;
    Icon()->SetColor({light, light, light, Icon()->GetAlpha()});
  }

 private:
  bool isDark = false;
};

Object* CellAt(const LineSlotView& view, int cell) {
  auto [reel, row] = view.Board().ReelAndRow(cell);
  SymbolContainer* twin = reel ? reel->GetTwinSymbol(row) : nullptr;
  return twin ? twin->Host() : nullptr;
}

class JessomirRules : public LineRules {
  // A trident makes the player look along its row, as far as there are pearls.
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override {
    const PlayJessomirOutputParam& result = Of<PlayJessomirOutputParam>(output);
    return !result.Activators.empty() && reel - 1 <= result.Farthest();
  }
};

class JessomirSlotView : public LineSlotView {
 public:
  // Light runs on along the rows where something may still be drawn, to the reel that turns.
  void Anticipate(int reel) override {
    LineSlotView::Anticipate(reel);
    LineOutputPtr output = Output();
    if (!output) return;
    const PlayJessomirOutputParam& result = Of<PlayJessomirOutputParam>(*output);
    for (const std::vector<int>* places : {&result.Activators, &result.Won})
      for (int cell : *places) {
        Object *from = CellAt(*this, cell), *to = CellAt(*this, cell + 1);
        if (cell % width == reel - 1 && from && to)
          Fly(wave, waves, from->WorldCenter(), to->WorldCenter(),
              reelsSpinner->ReelAt(reel)->AnticipationDuration() + 0.4f)
              .SetEase(Ease::OutCubic);
      }
  }

  void OnReelStop(int index) override {
    Flights::Below(waves).Clear();
    LineSlotView::OnReelStop(index);
    LineOutputPtr output = Output();
    if (!IsActiveView() || !output) return;
    const PlayJessomirOutputParam& result = Of<PlayJessomirOutputParam>(*output);
    if (result.Reaches(index)) PlaySound("Prize_{1}", false, index);  // only pearls that are drawn are heard
    for (int cell = index; cell < static_cast<int>(result.Window.size()); cell += width)
      if (result.Window[cell] == pearl && !Contains(result.Won, cell)) Leave(cell, !result.Activators.empty());
    for (int cell : result.Activators)  // its light ends early, but as long as a reel turns nothing is lost
      if ((index == 1 || index == width - 1) && result.RowOf(cell).empty()) Leave(cell, index > 1);
    if (index == width - 1 && result.Won.empty() && Contains(result.Window, pearl)) toast->Teach();
  }

  // What was left dark stays so until the next result.
  using LineSlotView::SetFinalSymbols;
  void SetFinalSymbols(const Param& output, std::function<void(int)> callback) override {
    dark.clear();
    LineSlotView::SetFinalSymbols(output, std::move(callback));
  }
  void CancelSpin(std::function<void()> done) override {
    LineSlotView::CancelSpin([this, done = std::move(done)] {
      Darken(true);
      done();
    });
  }
  void ResetGame() override {
    LineSlotView::ResetGame();
    if (!reelsSpinner->SpinningReels()) Darken(true);
  }
  void SkipWinLineAnimation(bool isFast) override {  // also once the total of free spins has been seen
    LineSlotView::SkipWinLineAnimation(isFast);
    if (!reelsSpinner->SpinningReels()) Darken(true);
  }
  void DestroyGame() override {
    dark.clear();
    LineSlotView::DestroyGame();
  }

 private:
  void Leave(int cell, bool isDark) {  // where no trident reaches
    auto [reel, row] = Board().ReelAndRow(cell);
    if (!reel) return;
    reel->StopWinAnimationWithTwin(row);
    reel->HideTwin(row, true);
    if (!isDark) return;
    reel->ApplyVisualEffectOnSymbol(row, true);
    dark.push_back(cell);
  }
  void Darken(bool on) {
    for (int cell : dark)
      if (auto [reel, row] = Board().ReelAndRow(cell); reel) reel->ApplyVisualEffectOnSymbol(row, on);
  }

  Ref<Object> waves = field("waves");  // the sky they run in
  Template wave = field("wave");
  Ref<Toast> toast = field("toast");  // why no pearl has paid
  std::vector<int> dark;
};

class Trident : public PrizeCollector {
 public:
  void Stop() override {
    PrizeCollector::Stop();
    for (int cell = 0; cell < width * View()->Config()->symbolsPerReel; cell += width)
      if (Object* one = CellAt(*View(), cell)) KillTweens(one, true);
  }

 protected:
  // One thrust for each pearl, and the harder the more there are.
  void Begin(const Haul& haul) override {
    PrizeCollector::Begin(haul);
    if (when == When::BeforeFreeSpins) View()->PlaySound("Win_Free_Spins");
    int pearls = static_cast<int>(haul.cells.size());
    float strength = 0.12f + 0.1f * static_cast<float>(pearls);
    if (Object* one = CellAt(*View(), haul.from))
      PunchScale(one, {strength, strength}, 0.3f + 0.25f * static_cast<float>(pearls), 2 * pearls, 0);
  }
  std::vector<Haul> HaulsOf(const LineOutput& output) const override {
    const PlayJessomirOutputParam& result = Of<PlayJessomirOutputParam>(output);
    std::vector<Haul> hauls;
    if (when != When::BeforeFreeSpins || result.AwardsFreeSpins())
      for (int cell : result.Activators) hauls.push_back({cell, result.RowOf(cell)});
    return hauls;
  }
  Worth Pays(const LineOutput& output, int cell) const override {
    const PlayJessomirOutputParam& result = Of<PlayJessomirOutputParam>(output);
    size_t at = static_cast<size_t>(std::ranges::find(result.MoneyPositions, cell) - result.MoneyPositions.begin());
    if (at < std::min(result.MoneyPositions.size(), result.Money.size())) return {result.Money[at]};
    return PrizeCollector::Pays(output, cell);
  }
};

const Component::Known<JessomirRules> rules;
const Component::Known<JessomirSlotView> view;
const Results::Known<PlayJessomirOutputParam> result("jessomir");
const Component::Known<JessomirSymbol> symbol;
const Component::Known<Trident> collector("JessomirTrident");

}  // namespace
}  // namespace games::jessomir
