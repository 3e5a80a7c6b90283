// Galvessin: eight of a kind anywhere; orbs multiply the win, and during free spins for good.
#include <numeric>

#include "standin/Cascades.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// Deals a spin in two stages that share the deal. Window places bought heads, plays the cascades,
// adds their wins to bonusWin and writes the orbs' sum to the output as spin_multiplier. Wins has
// to run after it, since it reads that number back and adds what the multiplier brings on top. The
// total that grows over free spins lives in deal.kept under "global".
constexpr int head = 9;
const Cascades& Rules() { return Cascades::Of("galvessin"); }

int Sum(const Cascades::Board& board) { return std::accumulate(board.multipliers.begin(), board.multipliers.end(), 0); }

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  bool isBought = !deal.free && deal.input.Int() == 2;
  // Steps of two modulo five visit reels 0, 2, 4, 1, 3, so the first heads fall on different
  // reels. A head may land on one that lies there already; counting anew each time lets the loop
  // go on until there are three.
  for (int reel = 0; isBought && Rules().Count(window, head) < 3; reel = (reel + 2) % 5)
    window[size_t(reel + 6 * deal.dice.Next(5))] = head;
  Cascades::Board board = Rules().Label(deal.dice, window, deal.free);
  deal.output.Set("window", window).Set("initial_windowmisc", board.Texts("Multiplier|"));
  Json cascades = Json::List();
  for (const Cascades::Step& step : Rules().Play(deal.dice, board, deal.bet, deal.free)) {
    Json wins = Json::List();
    for (const auto& win : step.wins)
      wins.Add(
          Json::Object({{"symbol_id", win.symbol}, {"win_amount", MoneyText(win.pays)}, {"positions", win.cells}}));
    cascades.Add(Json::Object({{"win_amount", MoneyText(step.win)},
                               {"win_combinations", std::move(wins)},
                               {"winning_positions", step.gone},
                               {"window_after", step.after.symbols},
                               {"windowmisc_after", step.after.Texts("Multiplier|")}}));
    deal.spin.bonusWin += step.win;
    // The last step's board is what the final window and the multiplier come from; without a step
    // it is the labelled one.
    board = step.after;
  }
  window = board.symbols;
  deal.output.Set("cascades", std::move(cascades)).Set("spin_multiplier", std::max(1, Sum(board)));
  deal.output.Set("final_window", board.symbols).Set("final_window_meta", board.Texts("Multiplier|"));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // Has to be read before the next line may remove it.
  int orbs = int(deal.output["spin_multiplier"].Int()), kept = int(deal.kept["global"].Int(0));
  if (deal.dice.Next(2)) deal.output.Remove("spin_multiplier");  // the orbs say it
  // Orbs add up: 5 kept and 3 new make 8, and a win of 100 then gets 700 on top. A free spin
  // without a win leaves the total as it was.
  if (deal.free && spin.Win() > 0 && orbs > 1) deal.kept.Set("global", kept += orbs);
  int by = deal.free ? std::max(1, kept) : orbs;
  spin.bonusWin += spin.Win() * (by - 1);
  deal.output.Set("global_multiplier", deal.free ? by : 1).Set("base_bet", MoneyNumber(deal.bet));
  if (deal.free) deal.output.Set("game_mode", "FG").Set("current_win", MoneyText(spin.Win()));
}

const bool dealt = Dealer::Add("galvessin", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
