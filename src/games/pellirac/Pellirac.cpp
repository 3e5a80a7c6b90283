// Pellirac, a library: books open free spins in which one symbol covers its reels, and pays on every line there.
#include "api/GameModule.h"
#include "engine/base/Decimal.h"
#include "engine/base/Lists.h"
#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/cells/SymbolExpansion.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::pellirac {
namespace {
using namespace slots;

const api::GameModule::Known module({.game = GameName::Pellirac, .serverId = "pellirac"});

constexpr int book = 9;

struct PlayPelliracOutputParam : LineOutput {
  int SpecExpSymb = field("spec_exp_symb");
  double expanded = 0;  // what the symbol in force has won

  PlayPelliracOutputParam() {
    Special.reset();
    Decimal sum;
    for (const LineSpecial& one : Specials)
      if (one.Symb == book) Special = one;
      else sum = sum + Decimal(one.Win);
    expanded = sum.ToDouble();
  }
  int SpecialSymbol() const override { return SpecExpSymb; }
  double SpecialSymbolWin() const override { return expanded; }
};

class PelliracSlotView : public LineSlotView {
 public:
  std::vector<int> covered;  // reels, while their symbol pays

 private:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<PlayPelliracOutputParam>(output); }
  Routine CoShowLines(SlotWinLineAnimationType type) override { co_await presenter->CoShowInTurn(type); }

  // It pays wherever its reels stand.
  std::vector<int> CellsOf(int line, int count) const override {
    if (covered.empty()) return LineSlotView::CellsOf(line, count);
    std::vector<int> cells = LineSlotView::CellsOf(line, config->reelsAmount);
    std::erase_if(cells, [this](int cell) { return !Contains(covered, cell % config->reelsAmount); });
    return cells;
  }

  // What the books pay stands beside the first of them.
  void OnScatterAnimation(int reel, int row) override {
    LineSlotView::OnScatterAnimation(reel, row);
    LineOutputPtr result = Output();
    auto first = std::ranges::find(result->Window, book);
    if (result->Special && result->Special->Win > 0 && first - result->Window.begin() == reel + row * config->reelsAmount)
      reelsSpinner->ReelAt(reel)->ShowWinAnimationWithTwin(row, SlotWinLineAnimationType::Full, wayColor, result->Special->Win, true);
  }

  void DestroyGame() override {
    covered.clear();
    LineSlotView::DestroyGame();
  }
};
const Component::Known<PelliracSlotView> view("PelliracSlotView");

// The books fly together before free spins, and become one.
class PelliracGathering : public SpinFeature {
 public:
  PelliracGathering() : SpinFeature(When::BeforeFreeSpins) {}
  Routine CoPlay(LineOutputPtr result) override {
    if (View()->IsInSeries()) co_return;
    ReelBase* middle = View()->ReelsSpinner()->ReelAt(View()->Config()->reelsAmount / 2);
    SpecialAnimationData flight{SpecialAnimationType::Scatter, middle->GetTwinSymbol(middle->RowCount() / 2)->Host()};
    std::vector<std::pair<ReelBase*, int>> books;
    for (size_t cell = 0; cell < result->Window.size(); ++cell)
      if (auto [reel, row] = View()->ReelAndRow(static_cast<int>(cell)); reel && result->Window[cell] == book) books.emplace_back(reel, row);
    View()->Dim(true);
    View()->PlaySound("Whoosh");
    for (auto [reel, row] : books) {
      reel->HideMaskAndFrameImmediately(row);
      reel->ShowTwin(row);
      reel->ShowTwinSymbolSpecialAnimation(row, flight);
    }
    co_await Seconds(gathering);
    for (auto [reel, row] : books) reel->StopTwinSymbolSpecialAnimation(row, flight);
  }

 private:
  float gathering = field("gathering", 1.3f);
};
const Component::Known<PelliracGathering> gathering("PelliracGathering");

// The symbol that covers its reels pays on one line after the other.
class PelliracExpansion : public SymbolExpansion {
  Routine CoPay(LineOutputPtr result, std::vector<int> reels) override {
    auto& slot = dynamic_cast<PelliracSlotView&>(*view);
    slot.covered = reels;
    std::vector<LineWin> wins;
    for (int line = 1; line <= lines; ++line) {
      LineWin& one = wins.emplace_back(Default<LineWin>());
      one.Line = line, one.Pc = static_cast<int>(reels.size()), one.Win = Decimal(WinOf(*result)).DividedBy(Decimal(lines), 2).ToDouble();
    }
    co_await slot.CoShowWins(std::move(wins), WinOf(*result));
    slot.covered.clear();
  }

  static constexpr int lines = 10;
};
const Component::Known<PelliracExpansion> expansion("PelliracExpansion");

}  // namespace
}  // namespace games::pellirac
