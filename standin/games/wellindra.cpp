// Wellindra: a wheel says how many free spins there are, and in them some neighbouring reels show the same.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int scatter = 1, width = 5;

// Copies the first reel of the joined group onto the others, row by row. With reels 1, 2 and 3
// joined, cell 8 (row 1, reel 3) takes cell 8 - (3 - 1) = 6. The first reel copies itself, so the
// source never changes during the loop.
void Join(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  if (!deal.free) return;
  const Json& joined = deal.data["joined"][int(deal.kept["group"].Int())];
  for (size_t cell = 0; cell < window.size(); ++cell)
    for (const Json& reel : joined.Items())
      if (int(cell) % width == reel.Int()) window[cell] = window[cell - size_t(reel.Int() - joined[0].Int())];
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::vector<int> flowers = CellsOf(spin.window, scatter);
  const Json& wheel = deal.data["wheel"]["base"];
  // Three scatters are needed. In free spins they give 3 more, otherwise the wheel decides.
  spin.freeSpins = flowers.size() < 3 ? 0 : deal.free ? 3 : DrawNumber(deal.dice, wheel);
  spin.scatters.clear();
  if (spin.freeSpins > 0) {
    // Drawn once, when free spins are won in a paid spin. Join uses this index in the free spins.
    if (!deal.free) deal.kept.Set("group", deal.dice.Next(int(deal.data["joined"].Size())));
    // The dice are rolled only for a paid spin without a scatter win; two times in three the entry
    // is still written.
    if (deal.free || spin.scatterWin > 0 || deal.dice.Next(3))  // "bonus" says enough
      deal.output.Set("special", Json::Object({{"symb", scatter},
                                               {"deg", flowers.size()},
                                               {"scatters_win", spin.scatterWin * 100 / deal.bet},
                                               {"fs_win", spin.freeSpins},
                                               {"pos", flowers},
                                               {"fs_triggered", spin.freeSpins}}));
  }
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("fgb_config_index", deal.kept["group"].Int())
      .Set("bonus", !deal.free && spin.freeSpins > 0);
}

const bool dealt = Dealer::Add("wellindra", {.window = Join, .wins = Pay});

}  // namespace
}  // namespace standin
