// Lunvarro: clusters burst, their multipliers add up, and three machines or more give free spins by what is in them.
#include "engine/data/Assets.h"
#include "standin/Cascades.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int machine = 9;
const Cascades& Rules() { return Cascades::Of("lunvarro"); }

// The bonus that is bought shows its three machines at once.
void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  bool isBought = !deal.free && deal.input.Int() == 2;
  for (int reel = 1; isBought && Rules().Count(window, machine) < 3; reel = (reel + 2) % 6)
    window[size_t(reel + 6 * deal.dice.Next(5))] = machine;
  Cascades::Board board = Rules().Label(deal.dice, window, deal.free);
  deal.output.Set("window", window).Set("windowmisc", board.Texts());
  Json cascades = Json::List(), multipliers = Json::List();
  Cents total = 0;
  int sum = 0;
  for (const Cascades::Step& step : Rules().Play(deal.dice, board, deal.bet, deal.free)) {
    std::map<int, size_t> named;
    for (int cell : step.gone)
      if (int value = step.before.multipliers[size_t(cell)]; value > 0) {
        named[cell] = multipliers.Size();
        multipliers.Add(value);
        sum += value;
      }
    Json wins = Json::List();
    for (const auto& win : step.wins) {
      Json mult = Json::List();
      for (int cell : win.cells)
        if (named.contains(cell)) mult.Add("mult" + std::to_string(named[cell]));
      wins.Add(Json::Object(
          {{"symb", win.symbol}, {"win", MoneyText(win.pays)}, {"pos", win.cells}, {"mult", std::move(mult)}}));
    }
    total += step.win;
    cascades.Add(Json::Object({{"win_combinations", std::move(wins)},
                               {"current_win", MoneyText(step.win)},
                               {"total_cascade_win", MoneyText(total)},
                               {"window_after", step.after.symbols},
                               {"windowmisc_after", step.after.Texts()}}));
    window = step.after.symbols;
  }
  deal.output.Set("cascades", std::move(cascades))
      .Set("multipliers", std::move(multipliers))
      .Set("sum_mult", sum)
      .Set("total_cascade_win", MoneyText(total));
  deal.spin.bonusWin = total;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents base = spin.Win();
  spin.bonusWin += base * (std::max(1ll, deal.output["sum_mult"].Int()) - 1);
  int count = Rules().Count(spin.window, machine);
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("scatter_count", count)
      .Set("scatter_win", MoneyText(spin.scatterWin));
  deal.output.Set("base_bet", MoneyNumber(deal.bet)).Set("fspin_win", MoneyText(deal.free ? spin.Win() : 0));
  if (count < 3) return;
  static const Json inside = engine::ReadDataFile("games/lunvarro/game.json").value_or(Json())["picks"];
  Json won = Json::List(), missed = Json::List();
  for (int card = 0; card < 3; ++card) {
    int spins = DrawWeighted(deal.dice, inside);
    if (card < std::min(count - 2, 3)) {
      won.Add(spins);
      spin.freeSpins += spins;
    } else missed.Add(spins);
  }
  deal.output.Set("win_scatter_picks", std::move(won)).Set("show_scatter_picks", std::move(missed));
}

const bool dealt = Dealer::Add("lunvarro", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
