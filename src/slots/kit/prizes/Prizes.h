#pragma once
#include "slots/config/SlotIcon.h"
#include "slots/config/WeightedTable.h"

namespace slots {

// What the prize symbols of a game can hold: "prizes" in its game.json. The local casino deals from the same table.
//   {"symbols": [11], "jackpots": {"MINI": 10, "ROYAL": 500}, "chances": {"0.5": 30, "2": 10, "MINI": 1}, "big": 5}
// Jackpots are worth so many bets, and so are the numbers among the chances.
//
// On the reels a prize is the text beside its symbol: the name of a jackpot, or an exact amount of money ("12.5").
struct Prizes {
  std::vector<int> symbols = field("symbols");
  std::vector<int> blank = field("blank");  // of these, the ones that don't say what they hold
  std::map<std::string, double> jackpots = field("jackpots");
  std::string label = field("label", "slots/PrizeLabel");
  std::map<std::string, std::string> written = field("written");  // on a prize whose picture says more than its name
  float big = field("big", 5.0f);  // from so many bets on a prize looks it

  bool Has(int symbol) const { return std::ranges::find(symbols, symbol) != symbols.end(); }
  bool Shows(int symbol) const { return Has(symbol) && std::ranges::find(blank, symbol) == blank.end(); }
  bool IsJackpot(const std::string& prize) const { return jackpots.contains(prize); }
  double Worth(const std::string& prize, double bet) const;
  std::string Draw(double bet) const;  // for a symbol that only passes by

  // As casinos send them: a jackpot in any spelling, or a number of what `unit` says in money.
  std::string Read(const std::string& sent, double unit = 1) const;

  // A jackpot may have a picture of its own: "prize_mini" beside "prize".
  const SlotIcon* IconOf(const SlotIcon& symbol, const std::string& prize);

 private:
  std::vector<std::pair<std::string, int>> chances = field("chances");
  std::map<std::pair<int, std::string>, SlotIcon> icons;
};

struct PrizeGame {  // what is read of game.json
  Prizes prizes = field("prizes");
  struct Respins {
    int need = field("need");  // so many prizes begin them
    std::vector<double> columns = field("columns");  // what a full one pays besides, in bets
  };
  Respins respins = field("respins");
};

}  // namespace slots
