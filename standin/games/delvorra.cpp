// Delvorra: three kinds of free spins. Towers that a reel cuts are shown whole, and some of them hold money.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// In free spins Window changes the symbols before Wins looks at them: a reel with a wild in it
// becomes wild from top to bottom, except in FG1, and each rich cell draws a prize that goes to
// bonusWin. Wins then sets free spins, from lotuses in free spins and from elephants and peacocks
// otherwise, and the latter two also choose the mode under which Window and the strips work next.
// Cells run row by row, so row * width + reel finds one.
constexpr int width = 5, rows = 4, wild = 0, lotus = 10, elephant = 11, peacock = 12, rich = 14, both = 23;

std::string Mode(const Deal& deal) { return deal.free ? deal.kept["mode"].Text() : "BG"; }

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::string mode = Mode(deal);
  deal.output.Set("game_mode", mode).Set("window", window);
  if (!deal.free) return;
  std::vector<int> after = window;
  for (size_t reel = 0; reel < width && mode != "FG1"; ++reel) {
    bool isTower = false;
    for (size_t row = 0; row < rows; ++row) isTower |= window[row * width + reel] == wild;
    if (!isTower) continue;
    for (size_t row = 0; row < rows; ++row) after[row * width + reel] = wild;
    // The second row of a tower turns from wild to rich, so in FG2 each tower yields a prize in
    // the loop below.
    if (mode == "FG2") after[width + reel] = rich;
  }
  std::vector<std::string> texts(after.size());
  Cents sum = 0;
  for (size_t cell = 0; cell < after.size(); ++cell) {
    if (after[cell] != rich) continue;
    Cents pays = HoldAndWin::Of("delvorra").Draw(deal.dice, deal.bet).pays;
    // Hundredths of the bet, rounded down: 500 on a bet of 200 reads 250.
    texts[cell] = std::to_string(pays * 100 / deal.bet);
    sum += pays;
  }
  if (mode != "FG1") deal.output.Set("window_after_expand", after);
  deal.output.Set("windowmisc", texts).Set("sum_credits", MoneyText(sum));
  deal.spin.bonusWin = sum;
  window = std::move(after);  // lines count what has slid in
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.LineSum(), scatterWin = 0;
  spin.scatters.clear();
  spin.freeSpins = 0;
  // Taken from the window as Window left it, so a lotus under a tower doesn't count.
  std::vector<int> cells = CellsOf(spin.window, lotus);
  int symbol = lotus;
  if (deal.free) {
    spin.freeSpins = cells.size() >= 3 ? 8 : cells.size() == 2 ? 5 : 0;
  } else {
    std::vector<int> elephants = CellsOf(spin.window, elephant), peacocks = CellsOf(spin.window, peacock);
    bool first = elephants.size() >= 3, second = peacocks.size() >= 3;
    symbol = first && second ? both : first ? elephant : peacock;
    // With neither group complete this holds the peacocks, but no free spins follow and so nothing
    // is written of them.
    cells = first ? elephants : peacocks;
    if (first && second) {
      cells.insert(cells.end(), peacocks.begin(), peacocks.end());
      scatterWin = 2 * deal.bet;
    }
    if (first || second) {
      spin.freeSpins = 8;
      deal.kept.Set("mode", first && second ? "FG2" : first ? "FG0" : "FG1");
    }
  }
  spin.bonusWin += scatterWin;
  deal.output.Set("spin_line_win", MoneyText(lines)).Set("fspin_win", MoneyText(spin.Win()));
  if (spin.freeSpins > 0)
    deal.output.Set("special", Json::Object({{"symb", symbol},
                                             {"deg", cells.size()},
                                             {"scatter_win", scatterWin * 100 / deal.bet},
                                             {"pos", cells},
                                             {"fs_triggered", spin.freeSpins}}));
}

const bool dealt = Dealer::Add(
    "delvorra", {.strips = [](const Deal& deal) { return Mode(deal) + "_Reels"; }, .window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
