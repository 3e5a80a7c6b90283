// Tirrowen: a whole bear on the middle reel fishes. What bites changes the window before its lines are counted, and
// what it brings in money and as a multiplier lies on top.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Window looks for the bear and, if it is there, lets a drawn number of different features bite,
// two of which rewrite the window in place. Money and multiplier are not paid there but left in
// deal.output, where Wins picks them up, so Window has to run first. Wins then puts them on top of
// the lines through bonusWin.
constexpr int wild = 0, lowest = 9, letters = 6, scatter = 12, bear = 13, width = 5, middle = 2;

// Two bears, one right below the other, make a whole one; the upper cell is returned. In a window
// of 15 the pairs are cells 2 and 7, then 7 and 12.
int Bear(const std::vector<int>& window) {
  for (size_t cell = middle; cell + width < window.size(); cell += width)
    if (window[cell] == bear && window[cell + width] == bear) return int(cell);
  return -1;
}

Json AddWilds(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> cells;
  // A refused cell costs no wild, so the full number is placed, on different cells. The number
  // must not exceed the cells that can still change, as nothing else ends the loop.
  for (int left = DrawNumber(deal.dice, deal.data["fishing"]["wilds"]); left > 0;) {
    int cell = deal.dice.Next(int(window.size()));
    if (window[size_t(cell)] == wild || window[size_t(cell)] >= scatter) continue;
    window[size_t(cell)] = wild;
    cells.push_back(cell);
    --left;
  }
  return Json::Object({{"wf", "Add Wild"}, {"add_wild_poses", cells}});
}

// One letter, at times two, becomes something dear wherever it stands.
Json Improve(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> chosen, all, order;
  for (int cell = 0; cell < int(window.size()); ++cell) order.push_back(cell);
  deal.dice.Shuffle(order);
  std::set<int> kinds;
  size_t many = deal.dice.Next(4) ? 1 : 2;
  for (int cell : order)
    if (int symbol = window[size_t(cell)];
        kinds.size() < many && symbol >= letters && symbol <= lowest && kinds.insert(symbol).second)
      chosen.push_back(cell);
  // The largest of three draws leans towards high numbers: 2, 5 and 3 give 5.
  int better = std::max({deal.dice.Next(1, letters), deal.dice.Next(1, letters), deal.dice.Next(1, letters)});
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (kinds.contains(window[size_t(cell)])) {
      window[size_t(cell)] = better;
      all.push_back(cell);
    }
  return Json::Object({{"wf", "Symbol Upgrade"},
                       {"upgrade_chosen_poses", chosen},
                       {"upgrade_all_poses", all},
                       {"window", RowsOf(window, width)}});
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  deal.output.Set("window", nullptr)
      .Set("window_b4_WF", window)
      .Set("windowcr", nullptr)
      .Set("base_reels", deal.spin.strips);
  if (Bear(window) < 0) return;
  const Json& rules = deal.data["fishing"];
  Json bites = Json::List();
  std::vector<int> kinds = {0, 1, 2, 3};
  deal.dice.Shuffle(kinds);
  // The number must lie between 0 and 4. A larger one would fill the list up with zeros, and kind
  // 0 would add wilds again. The order stays shuffled, so wilds may come before or after the
  // upgrade.
  kinds.resize(size_t(DrawNumber(deal.dice, rules["bites"])));
  Cents money = 0;
  for (int kind : kinds) {
    if (kind == 0) bites.Add(AddWilds(deal));
    if (kind == 1) bites.Add(Improve(deal));
    if (kind == 2) {
      // The number drawn counts half bets: 5 at a bet of 20 gives 50.
      money = deal.bet * DrawNumber(deal.dice, rules["money"]) / 2;
      bites.Add(Json::Object({{"wf", "Credits"}, {"sum_credits", MoneyText(money)}}));
    }
    if (kind == 3) {
      int times = DrawNumber(deal.dice, rules["times"]);
      deal.output.Set("multiplier", times);
      bites.Add(Json::Object({{"wf", "Multiplier"}, {"multiplier", times}}));
    }
  }
  deal.output.Set("wild_features", bites).Set("window_after_WF", window);
  if (money > 0) deal.output.Set("sum_credits", MoneyText(money));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.LineSum();
  // The lines are paid already, so they are taken off again: lines of 200 and credits of 100 times
  // 3 make 900, of which 700 is bonus.
  spin.bonusWin =
      (lines + ReadCents(deal.output["sum_credits"])) * std::max(1, int(deal.output["multiplier"].Int())) - lines;
  // Neither wilds nor upgrades touch a scatter, so these are the ones that fell.
  std::vector<int> fires = CellsOf(spin.window, scatter);
  if (deal.free) spin.freeSpins = fires.size() >= 2 ? int(deal.data["fishing"]["more"].Int()) : 0;
  deal.output.Set("special", nullptr);
  if (spin.freeSpins > 0)
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", fires.size()},
                                             {"win", "0.00"},
                                             {"fs_triggered", spin.freeSpins},
                                             {"pos", fires}}));
}

const bool dealt = Dealer::Add("tirrowen", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
