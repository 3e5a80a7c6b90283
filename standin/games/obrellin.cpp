// Obrellin: crystals are counted wherever they lie in the end, and moles turn the cells that they dig up into something
// else.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int wild = 0, lastPlain = 8, dearest = 4, scatter = 9, bigCrystal = 10, geode = 11, crystal = 12, hidden = 13,
              rare = 14, width = 5, cells = 15;
constexpr int notCounted = -1;  // free spins that a mole has found are no scatter of the reels

bool IsCrystal(int symbol) { return symbol == crystal || symbol == bigCrystal; }

struct Found {
  std::vector<int> after;
  std::vector<std::string> labels;
  Cents money = 0;
  int spins = 0;
};

void Dig(Deal& deal, int cell, Found& found) {
  const Json& rules = deal.data["moles"];
  int& symbol = deal.spin.window[size_t(cell)];
  std::string& label = found.labels[size_t(cell)];
  int drawn = deal.dice.Next(100);
  auto is = [&](const char* what) { return (drawn -= int(rules[what].Int())) < 0; };
  if (IsCrystal(symbol)) {
    symbol = wild;  // the crystal itself has gone to the train
  } else if (is("crystal")) {
    symbol = crystal;
  } else if (is("money")) {
    HoldAndWin::Prize prize = HoldAndWin::Of("obrellin").Draw(deal.dice, deal.bet);
    symbol = geode;
    found.money += prize.pays;
    label = "Credit|" + prize.Text();
  } else if (is("spins") && found.spins == 0) {
    found.spins = DrawNumber(deal.dice, rules["count"]);
    label = "FG|" + std::to_string(found.spins);
    found.after[size_t(cell)] = scatter;
    symbol = notCounted;
    return;
  } else {
    symbol = is("wild") ? wild : deal.dice.Next(1, dearest + 1);
  }
  found.after[size_t(cell)] = symbol;
}

// From cell to cell, never twice onto the same one; in the end it digs itself in, stays, or leaves the field.
std::vector<int> Walk(Deal& deal, std::set<int>& visited) {
  const std::vector<int>& window = deal.spin.window;
  auto isFree = [&](int cell) { return !visited.contains(cell) && window[size_t(cell)] != scatter; };
  std::vector<int> way;
  for (int tries = 0; tries < 40 && way.empty(); ++tries)
    if (int cell = deal.dice.Next(cells); isFree(cell)) {
      way.push_back(cell);
      visited.insert(cell);
    }
  const Json& lengths = deal.data["moles"]["steps"];
  for (int left = DrawNumber(deal.dice, lengths); left > 0 && !way.empty(); --left) {
    int at = way.back(), reel = at % width, row = at / width;
    std::vector<int> next;
    for (auto [by, isThere] :
         {std::pair(-1, reel > 0), {1, reel < width - 1}, {-width, row > 0}, {width, row < cells / width - 1}})
      if (isThere && isFree(at + by)) next.push_back(at + by);
    if (next.empty()) break;
    way.push_back(deal.dice.Pick(next));
    visited.insert(way.back());
  }
  if (way.empty()) return way;
  int at = way.back(), reel = at % width, row = at / width;
  bool leaves = deal.dice.Chance(0.4);
  way.push_back(leaves && row == 0                   ? -1
                : leaves && reel == 0                ? -2
                : leaves && reel == width - 1        ? -3
                : leaves && row == cells / width - 1 ? -4
                                                     : -10);
  return way;
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  int plain = deal.dice.Next(1, lastPlain + 1), dear = deal.dice.Next(2) ? wild : crystal;
  std::ranges::replace(window, hidden, plain);
  std::ranges::replace(window, rare, dear);
  int crystals = int(std::ranges::count_if(window, IsCrystal));
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("window", window);
  const Json& rules = deal.data["moles"];
  bool digs = deal.dice.Chance(rules[deal.free ? "free" : "chance"].Double());
  deal.output.Set("wild_feature", digs).Set("crystals", crystals);
  if (!digs) return;
  std::vector<int> before = window;
  Found found{before, std::vector<std::string>(cells, " ")};
  std::set<int> visited;
  Json ways = Json::List();
  int moles = deal.dice.Chance(rules["two"].Double()) ? 2 : 1;
  for (int i = 0; i < moles; ++i)
    if (std::vector<int> way = Walk(deal, visited); !way.empty()) {
      for (size_t step = 0; step + 1 < way.size(); ++step) Dig(deal, way[step], found);
      ways.Add(way);
    }
  for (int cell = 0; cell < cells; ++cell)
    crystals += !IsCrystal(before[size_t(cell)]) && IsCrystal(window[size_t(cell)]);
  deal.output.Set("activator", ways.Size())
      .Set("activators_info", ways)
      .Set("window_after_WF", found.after)
      .Set("windowmisc", found.labels);
  deal.output.Set("crystals", crystals).Set("found", found.money).Set("spins", found.spins);
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  int crystals = int(deal.output["crystals"].Int());
  const Json &ladder = deal.data["ladder"], &jackpots = deal.data["prizes"]["jackpots"];
  Cents pays = 0;
  if (crystals >= 3) {
    const Json& prize = ladder[std::min(crystals - 3, int(ladder.Size()) - 1)];
    pays = ReadCents(jackpots.Has(prize.Text()) ? jackpots[prize.Text()] : prize) * deal.bet / 100;
  }
  spin.bonusWin = pays + deal.output["found"].Int();
  spin.freeSpins += int(deal.output["spins"].Int());
  for (const char* key : {"crystals", "found", "spins"}) deal.output.Remove(key);
  deal.output.Set("prize_count", crystals)
      .Set("prize_payouts", MoneyText(pays))
      .Set("current_win", MoneyText(spin.Win()));
  if (spin.freeSpins > 0)
    deal.output.Set("special", Json::Object({{"symb", scatter},
                                             {"deg", spin.scatters.size()},
                                             {"win", "0.00"},
                                             {"fs_win", spin.freeSpins},
                                             {"fs_triggered", spin.freeSpins},
                                             {"pos", spin.scatters}}));
}

const bool dealt = Dealer::Add("obrellin", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
