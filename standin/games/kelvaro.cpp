// Kelvaro: wins by ways on four rows, wilds two cells tall, gold that turns one symbol after the other, and a wheel before the free spins.
#include "engine/data/Assets.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int wild = 0, alchemist = 1, scatter = 12, gold = 13, reels = 5, rows = 4;

struct Rules {
  Json game = engine::ReadDataFile("games/kelvaro/game.json").value_or(Json());
  Json strips = engine::ReadDataFile("games/kelvaro/strips.json").value_or(Json());
};

const Rules& Own() {
  static const Rules rules;
  return rules;
}

int LevelOf(int golds) {
  int level = 0;
  for (const Json& need : Own().game["levels"].Items()) level += golds >= need.Int();
  return level;
}

std::vector<int> Draw(engine::Random& dice, const std::string& set) {
  std::vector<int> window(size_t(reels * rows));
  for (int reel = 0; reel < reels; ++reel) {
    const Json& strip = Own().strips[set][reel];
    int stop = dice.Next(int(strip.Size()));
    for (int row = 0; row < rows; ++row) window[size_t(row * reels + reel)] = int(strip[(stop + row) % int(strip.Size())].Int());
  }
  return window;
}

// Every way through neighbouring reels from the left is a win of its own; numbers on its wilds add up.
Cents PayWays(const std::vector<int>& window, const std::map<int, int>& times, Cents bet, Json& wins) {
  Cents sum = 0;
  for (const auto& [symbol, table] : Own().game["pays"].Entries()) {
    int id = std::stoi(symbol);
    if (id == scatter) continue;
    std::vector<std::vector<int>> ways{{}};
    for (int reel = 0; reel < reels; ++reel) {
      std::vector<std::vector<int>> longer;
      for (int cell = reel; cell < reels * rows; cell += reels)
        if (int shown = window[size_t(cell)]; shown == id || shown == wild || (shown == gold && id == alchemist))
          for (auto way : ways) way.push_back(cell), longer.push_back(std::move(way));
      if (longer.empty()) break;
      ways = std::move(longer);
    }
    size_t length = ways.front().size();
    Cents pay = length == 0 ? 0 : ReadCents(table[int(length) - 1]) * bet / 100;
    if (pay <= 0) continue;
    for (const auto& way : ways) {
      int more = 0;
      for (int cell : way) more += times.contains(cell) ? times.at(cell) : 0;
      Cents win = pay * std::max(1, more);
      sum += win;
      wins.Add(Json::Object({{"symb", id}, {"deg", length}, {"win", MoneyText(win)}, {"way_pos", way}}));
    }
  }
  return sum;
}

// It turns until it stops at the kettle. Jackpots are what the rules promise: 20 and 200 bets.
Cents TurnWheel(engine::Random& dice, Cents bet, Json& turns, int& golds) {
  Cents credits = 0;
  for (int turn = 0; turn < 5; ++turn) {
    int drawn = turn == 4 ? 0 : dice.Next(1000);
    const char* type = drawn < 330 ? "End" : drawn < 660 ? "Gold" : drawn < 990 ? "Credit" : drawn < 999 ? "Major" : "Grand";
    Cents credit = drawn < 660 ? 0 : drawn < 990 ? (2 + dice.Next(4) + turn) * bet / 2 : (drawn < 999 ? 20 : 200) * bet;
    int more = drawn >= 330 && drawn < 660 ? turn + 1 : 0;
    credits += credit, golds += more;
    turns.Add(Json::Object({{"type", type}, {"creditValue", MoneyText(credit)}, {"goldValue", more}, {"credits", MoneyText(credits)}, {"gold", golds}}));
    if (drawn < 330) break;
  }
  return credits;
}

Json Answer(Deal& deal) {
  int golds = int(deal.kept["gold"].Int()), level = LevelOf(golds);
  std::string set = deal.free ? "FG" + std::to_string(level) : "BG0";
  std::vector<int> window = Draw(deal.dice, set), scatters;
  std::map<int, int> times;
  Json multipliers = Json::List(), wins = Json::List(), wheel = Json::List();
  int fresh = 0;
  for (int cell = 0; cell < int(window.size()); ++cell) {
    int symbol = window[size_t(cell)];
    fresh += symbol == gold;
    if (symbol == scatter) scatters.push_back(cell);
    bool isHead = symbol == wild && (cell < reels || window[size_t(cell - reels)] != wild);
    if (isHead && deal.dice.Next(deal.free ? 5 : 12) == 0) {
      times[cell] = deal.dice.Next(2, 4);
      if (cell + reels < reels * rows && window[size_t(cell + reels)] == wild) times[cell + reels] = times[cell];
      multipliers.Add(Json::Object({{"pos", cell}, {"mult", times[cell]}}));
    }
  }
  Cents won = PayWays(window, times, deal.bet, wins);
  Json output = Json::Object({{"window", window}, {"way_wins", std::move(wins)}, {"wild_multipliers", std::move(multipliers)},
                              {"total_current_gold", golds}, {"new_gold", fresh}});
  golds += fresh;
  int left = int(deal.kept["left"].Int()) - deal.free;
  if (scatters.size() >= 3) {
    int spins = 8 + 4 * int(scatters.size() - 3);
    Cents pay = 2 * deal.bet;
    output.Set("special", Json::List({Json::Object({{"symb", scatter}, {"deg", scatters.size()}, {"win", MoneyText(pay)}, {"fs_win", spins}, {"pos", scatters}})}));
    if (!deal.free) pay += TurnWheel(deal.dice, deal.bet, wheel, golds), output.Set("fs_wheel", std::move(wheel));
    won += pay, left += spins;
  }
  Cents series = (deal.free ? Cents(deal.kept["won"].Int()) : 0) + won;
  deal.kept = Json::Object({{"gold", golds}, {"left", left}, {"won", series}});
  output.Set("fs_left", left).Set("cumul_win", MoneyText(series));
  if (left > 0) output.Set("fs_reel_set", "FG" + std::to_string(LevelOf(golds)));
  return Json::Object({{"betAmount", 0}, {"input", nullptr}, {"playPrize", MoneyNumber(won)}, {"textGame", false}, {"playerBalance", nullptr}, {"output", std::move(output)}});
}

const bool dealt = Dealer::Add("kelvaro", {.answer = Answer});

}  // namespace
}  // namespace standin
