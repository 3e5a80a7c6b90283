// Kelvaro: wins by ways on four rows, wilds two cells tall, gold that turns one symbol after the other, and a wheel
// before the free spins.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int wild = 0, alchemist = 1, scatter = 12, gold = 13, reels = 5;

// Counts the thresholds that the stored gold has reached: if they were 4, 8 and 12, gold of 9
// would give level 2.
int LevelOf(const Deal& deal) {
  int level = 0;
  for (const Json& need : deal.data["levels"].Items()) level += deal.kept["gold"].Int() >= need.Int();
  return level;
}

std::string Strips(const Deal& deal) { return deal.free ? "FG" + std::to_string(LevelOf(deal)) : "BG0"; }

// Gold counts as the alchemist. Numbers on wilds add up.
void Multiply(Deal& deal) {
  const std::vector<int>& window = deal.spin.window;
  // The swap is made in a copy. The window itself must keep its gold, because Wins counts it
  // there.
  deal.spin.counted = window;
  std::ranges::replace(deal.spin.counted, gold, alchemist);
  Json multipliers = Json::List();
  for (int cell = 0; cell < int(window.size()); ++cell) {
    // A wild with another right above it is no head, so a pair rolls once: 1 in 5 in free spins,
    // else 1 in 12.
    bool isHead = window[size_t(cell)] == wild && (cell < reels || window[size_t(cell - reels)] != wild);
    if (!isHead || deal.dice.Next(deal.free ? 5 : 12) != 0) continue;
    auto& times = deal.spin.times;
    times[cell] = deal.dice.Next(2, 4);
    // The lower half gets the same number, but the list names the head alone. With wilds at 2 and
    // 7, both carry what cell 2 drew.
    if (size_t below = size_t(cell + reels); below < window.size() && window[below] == wild)
      times[int(below)] = times[cell];
    multipliers.Add(Json::Object({{"pos", cell}, {"mult", times[cell]}}));
  }
  deal.output.Set("wild_multipliers", std::move(multipliers));
}

// It turns until it stops at the kettle. Jackpots are what the rules promise: 20 and 200 bets.
Cents TurnWheel(engine::Random& dice, Cents bet, Json& turns, int& golds) {
  Cents credits = 0;
  for (int turn = 0; turn < 5; ++turn) {
    // The fifth turn is forced to "End", so at most four turns bring a prize.
    int drawn = turn == 4 ? 0 : dice.Next(1000);
    const char* type = drawn < 330   ? "End"
                       : drawn < 660 ? "Gold"
                       : drawn < 990 ? "Credit"
                       : drawn < 999 ? "Major"
                                     : "Grand";
    // Credits come in half bets and grow with the turn: at bet 100, turn 1 and a roll of 3 give 6
    // * 100 / 2 = 300.
    Cents credit = drawn < 660 ? 0 : drawn < 990 ? (2 + dice.Next(4) + turn) * bet / 2 : (drawn < 999 ? 20 : 200) * bet;
    int more = drawn >= 330 && drawn < 660 ? turn + 1 : 0;
    credits += credit;
    golds += more;
    turns.Add(Json::Object({{"type", type},
                            {"creditValue", MoneyText(credit)},
                            {"goldValue", more},
                            {"credits", MoneyText(credits)},
                            {"gold", golds}}));
    if (drawn < 330) break;
  }
  return credits;
}

void Wins(Deal& deal) {
  int golds = int(deal.kept["gold"].Int()), fresh = int(std::ranges::count(deal.spin.window, gold));
  deal.output.Set("total_current_gold", golds).Set("new_gold", fresh);
  // Added before the wheel, which goes on counting in the same variable and tells the running sum.
  golds += fresh;
  if (deal.spin.freeSpins > 0) {
    deal.output.Set("special", Json::List({Json::Object({{"symb", scatter},
                                                         {"deg", deal.spin.scatters.size()},
                                                         {"win", MoneyText(deal.spin.scatterWin)},
                                                         {"fs_win", deal.spin.freeSpins},
                                                         {"pos", deal.spin.scatters}})}));
    Json wheel = Json::List();
    // More free spins won during free spins bring no wheel.
    if (!deal.free) {
      deal.spin.bonusWin = TurnWheel(deal.dice, deal.bet, wheel, golds);
      deal.output.Set("fs_wheel", std::move(wheel));
    }
  }
  // Must be stored before LevelOf is called below, as that reads the kept gold and not golds.
  deal.kept.Set("gold", golds);
  deal.output.Set("fs_reel_set", "FG" + std::to_string(LevelOf(deal)));
}

const bool dealt = Dealer::Add("kelvaro", {.strips = Strips, .window = Multiply, .wins = Wins});

}  // namespace
}  // namespace standin
