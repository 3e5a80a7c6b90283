/*
 * Scatters some lilies over the dealt window, then fills the smallest rectangle that holds them
 * all and reports the cells. Bloom runs first, as the window step, and starts deal.output afresh,
 * so anything set there earlier is gone. Name runs once the wins are known and adds the scatters
 * to that same output.
 */
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int lily = 0, scatter = 1, width = 5;

// Lilies open everything between them. Some evenings the pond is full of them.
void Bloom(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  bool isWild = deal.dice.Next(deal.free ? 8 : 25) == 0;
  // A lily that falls on a scatter is dropped and two may hit one cell, so fewer can land than
  // were drawn.
  if (isWild)
    for (int more = deal.dice.Next(2, 4); more > 0; --more)
      if (int& cell = window[size_t(deal.dice.Next(int(window.size())))]; cell != scatter) cell = lily;
  deal.output = Json::Object({{"game_mode", deal.free ? "FG" : "BG"}, {"wild_reels", isWild}});
  std::vector<int> landed, open;
  // The limits start inside out, so the first lily sets all four. Lilies at cells 1 and 13 give
  // reels 1 to 3 and rows 0 to 2.
  int left = width, right = -1, top = width, bottom = -1;
  for (int cell = 0; cell < int(window.size()); ++cell) {
    if (window[size_t(cell)] != lily) continue;
    landed.push_back(cell);
    left = std::min(left, cell % width);
    right = std::max(right, cell % width);
    top = std::min(top, cell / width);
    bottom = std::max(bottom, cell / width);
  }
  if (landed.empty()) return;
  deal.output.Set("window_bef_wilds_repl", window);
  // Scatters inside the rectangle stay, while the lilies that landed are listed again among the
  // opened cells.
  for (int row = top; row <= bottom; ++row)
    for (int reel = left; reel <= right; ++reel)
      if (int& cell = window[size_t(row * width + reel)]; cell != scatter) {
        cell = lily;
        open.push_back(row * width + reel);
      }
  deal.output.Set("activating_wilds_positions", landed);
  deal.output.Set("wilds_pos", open);
}

void Name(Deal& deal) {
  const auto& spin = deal.spin;
  if (!spin.scatters.empty())
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", spin.scatters.size()},
                                             {"scatters_win", MoneyText(spin.scatterWin)},
                                             {"fs_triggered", spin.freeSpins},
                                             {"pos", spin.scatters}}));
}

const bool dealt = Dealer::Add("istrelle", {.window = Bloom, .wins = Name});

}  // namespace
}  // namespace standin
