// Hollivar: each reel hides one symbol, the middle one sometimes a sun. In free spins wilds multiply the lines they win
// on.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Opens the hidden symbols, gives wilds their multipliers and pays lines and suns. Uncover writes
// final_window with multipliers and super suns, while the spin's own window keeps plain wilds and
// scatters. Pay reads final_window back from the output, so it must come after. The "super" flag
// in deal.kept is set when a series is won and steers the strips and the multipliers of its spins.
constexpr int wild = 0, scatter = 9, inner = 10, firstHot = 11, superScatter = 17, width = 5, middle = 2;
// Indexed by symbol less firstHot: 11 to 16 stand for these six, so 13 multiplies by 4.
constexpr int times[] = {2, 3, 4, 5, 7, 10};

void Uncover(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  bool isSuper = deal.free && deal.kept["super"].Bool();
  deal.output.Set("game_mode", deal.free ? isSuper ? "SFG" : "FG" : "BG").Set("window", window);
  for (int reel = 0; reel < width; ++reel) {
    // The upper end is left out, so a sun comes only through the next lines: on the middle reel,
    // one time in five. Outside free spins a third of those are super.
    int hidden = deal.dice.Next(1, scatter);
    if (reel == middle && deal.dice.Next(5) == 0)
      hidden = !deal.free && deal.dice.Next(3) == 0 ? superScatter : scatter;
    bool isSunThere = false;  // one is enough
    for (size_t cell = size_t(reel); cell < window.size(); cell += width) {
      if (window[cell] != inner) continue;
      // Further hidden cells of a reel with a sun become symbol 1, so one reel never uncovers two
      // suns.
      window[cell] = hidden >= scatter && isSunThere ? wild + 1 : hidden;
      isSunThere |= hidden >= scatter;
    }
  }
  std::vector<int> last = window;
  for (int& symbol : last)
    if (deal.free && symbol == wild) {
      // The least of three draws favours small multipliers: the first comes up in 91 of 216 cases,
      // the last in one. A super series starts from the second, so its wilds are worth 3 at least.
      int at = std::min({deal.dice.Next(6), deal.dice.Next(6), deal.dice.Next(6)});
      symbol = firstHot + std::max(isSuper ? 1 : 0, at);
    }
  deal.output.Set("final_window", last);
  for (int& symbol : window)
    if (symbol == superScatter) symbol = scatter;
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::vector<int> last = NumbersOf(deal.output["final_window"]), suns;
  for (auto& line : spin.lines) {
    int most = 0;
    for (int cell : line.places)
      if (int symbol = last[size_t(cell)]; symbol >= firstHot && symbol < superScatter)
        most += times[symbol - firstHot];
    // Wilds on a line add up: 3 and 4 make it pay seven times.
    line.win *= std::max(1, most);
  }
  for (int cell = 0; cell < int(last.size()); ++cell)
    if (last[size_t(cell)] == scatter || last[size_t(cell)] == superScatter) suns.push_back(cell);
  // Free spins count the suns here; other spins keep the number they came with.
  if (deal.free) spin.freeSpins = suns.size() >= 2 ? 4 : 0;
  // Set only when a series is won, so winning more spins within it doesn't change its kind.
  if (!deal.free && spin.freeSpins > 0) deal.kept.Set("super", std::ranges::count(last, superScatter) > 0);
  spin.scatters = spin.freeSpins > 0 ? suns : std::vector<int>();
  deal.output.Set("SFG", deal.kept["super"].Bool() && (deal.free || spin.freeSpins > 0))
      .Set("scatters", suns.size())
      .Set("spin_scatters_win", std::to_string(spin.scatterWin * 100 / deal.bet))
      .Set("spin_line_win", MoneyText(spin.LineSum()));
  deal.output.Set("retrigger", deal.free && spin.freeSpins > 0);
  if (suns.size() > 1)  // also where they win nothing
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", suns.size()},
                                             {"pos", suns},
                                             {"scatters", suns.size()},
                                             {"fs_triggered", spin.freeSpins}}));
}

std::string Strips(const Deal& deal) {
  return !deal.free ? "BG_Reels" : deal.kept["super"].Bool() ? "SFG_Reels" : "FG_Reels";
}

const bool dealt = Dealer::Add("hollivar", {.strips = Strips, .window = Uncover, .wins = Pay});

}  // namespace
}  // namespace standin
