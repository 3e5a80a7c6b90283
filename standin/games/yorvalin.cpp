/*
 * A star fills its whole reel, and the filled reels stay while the others turn again for as long
 * as new stars fall. Land keeps the window as it fell and fills the reels before lines are
 * counted; Respin then plays the turns on a copy of that window. Each turn is counted by itself
 * and added to the bonus of the spin, so the spin's own window and lines stay those of the first
 * fall.
 */
#include "standin/Dealer.h"

namespace standin {
namespace {

// Line numbers above 10 are the same lines read the other way.
constexpr int star = 0, reels = 5, linesEachWay = 10;

// The reels that a star has fallen on.
std::set<int> Fill(std::vector<int>& window) {
  // Two passes, because a star may lie below cells that were already passed.
  std::set<int> full;
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (window[size_t(cell)] == star) full.insert(cell % reels);
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (full.contains(cell % reels)) window[size_t(cell)] = star;
  return full;
}

Json Lines(const LineSlot::Spin& spin) {
  Json all = Json::List();
  for (const auto& win : spin.lines)
    all.Add(Json::Object({{"symb", win.symbol},
                          {win.line > linesEachWay ? "line_rev" : "line", (win.line - 1) % linesEachWay + 1},
                          {"deg", win.cells},
                          {"win", MoneyText(win.win)}}));
  return all;
}

void Land(Deal& deal) {
  deal.output = Json::Object({{"game_mode", "BG"}, {"window_b4_exp", deal.spin.window}});
  Fill(deal.spin.window);
}

// Each new star turns the other reels once more.
void Respin(Deal& deal) {
  Cents won = deal.spin.Win();
  deal.output.Set("line_wins", Lines(deal.spin)).Set("base_spin_line_win", MoneyText(won));
  std::vector<int> window = deal.spin.window;
  // Land has filled these reels already, so this changes nothing and only tells which they are.
  std::set<int> full = Fill(window);
  Json respins = Json::List();
  // Without a star there is no turn. The set never shrinks and has at most five reels, so the loop
  // ends.
  for (size_t before = 0; full.size() > before;) {
    before = full.size();
    LineSlot::Spin turn = LineSlot::Of("yorvalin").Draw(deal.dice, false);
    for (size_t cell = 0; cell < window.size(); ++cell)
      if (full.contains(int(cell) % reels)) turn.window[cell] = star;
    Json landed = turn.window;
    full = Fill(turn.window);
    LineSlot::Of("yorvalin").Count(turn, deal.bet);
    won += turn.Win();
    deal.spin.bonusWin += turn.Win();
    respins.Add(Json::Object({{"window_b4_exp", std::move(landed)},
                              {"window", turn.window},
                              {"line_wins", Lines(turn)},
                              {"respin_line_win", MoneyText(turn.Win())},
                              {"cumul_win", MoneyText(won)}}));
  }
  if (respins.Size() > 0) deal.output.Set("respins", std::move(respins));
}

const bool dealt = Dealer::Add("yorvalin", {.window = Land, .wins = Respin});

}  // namespace
}  // namespace standin
