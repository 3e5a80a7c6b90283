// Zelporin: in free spins a ghost haunts one reel; what stands between two ghosts of a row becomes one.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int wild = 0, scatter = 10, wildScatter = 11, width = 6;

// A scatter that turns wild becomes wildScatter rather than wild, so that Pay still counts it as a
// pumpkin.
int Haunted(int symbol) { return symbol == scatter || symbol == wildScatter ? wildScatter : wild; }
bool IsWild(int symbol) { return symbol == wild || symbol == wildScatter; }

// Changes the window in two steps: in a free spin a whole reel turns wild, then in any spin a
// symbol with wilds on both sides does. The output gets "window" before either step, so the
// haunted reel shows there only through "FG_wild_reel".
void Haunt(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("window", window);
  if (deal.free) {
    int reel = deal.dice.Next(width);
    deal.output.Set("FG_wild_reel", reel);
    // The window lies row by row, so a reel is each sixth cell: reel 2 is cells 2, 8, 14 and so
    // on.
    for (size_t cell = size_t(reel); cell < window.size(); cell += width) window[cell] = Haunted(window[cell]);
  }
  std::vector<int> changed, before = window;
  // Reels 0 and 5 are left out, as the cell before or after them belongs to another row. The
  // neighbours are read from the copy, so what this loop has changed doesn't count as a wild.
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (int reel = cell % width; reel > 0 && reel < width - 1 && !IsWild(before[size_t(cell)]) &&
                                 IsWild(before[size_t(cell - 1)]) && IsWild(before[size_t(cell + 1)])) {
      changed.push_back(cell);
      window[size_t(cell)] = Haunted(window[size_t(cell)]);
    }
  if (!changed.empty()) deal.output.Set("changed_symbols", changed).Set("final_window", window);
}

// Reads the window as Haunt left it. The free spins and scatters must be set before the output is
// written, since "fs_triggered" repeats the number found here.
void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::vector<int> pumpkins;  // also those that a ghost has caught
  for (int cell = 0; cell < int(spin.window.size()); ++cell)
    if (int symbol = spin.window[size_t(cell)]; symbol == scatter || symbol == wildScatter) pumpkins.push_back(cell);
  // The table is keyed by the count as text: three pumpkins look up "3".
  spin.freeSpins = int(deal.data["scatter"]["spins"][std::to_string(pumpkins.size())].Int());
  spin.scatters = spin.freeSpins > 0 ? pumpkins : std::vector<int>();
  deal.output.Set("spin_line_win", MoneyText(spin.Win()));
  if (pumpkins.size() > 1)  // two of them win nothing
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", pumpkins.size()},
                                             {"pos", pumpkins},
                                             {"fs_triggered", spin.freeSpins},
                                             {"scatters_win", "0.00"}}));
}

const bool dealt = Dealer::Add("zelporin", {.window = Haunt, .wins = Pay});

}  // namespace
}  // namespace standin
