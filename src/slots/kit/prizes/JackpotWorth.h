#pragma once
#include <map>
#include <string>
#include <vector>

#include "slots/game/WinTracker.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {

struct PrizePay {
  int cell = 0;
  Decimal amount = 0;
  std::string prize = {};  // the name of the prize, if the cell on the board doesn't show it
  bool isTold = false;     // the casino has sent this amount
  bool isGuess = false;    // the amount is not certain, so the player is only told the prize's name
};

// Finds out what the jackpots on a board pay. On the board stand only their names, and the casino may send only the sum
// of all prizes. Call `Begin` for each round.
class JackpotWorth {
 public:
  void Begin(const Prizes& table, Decimal played) {
    prizes = &table;
    bet = played;
    known.clear();
  }
  // Sets the amounts of prizes that have paid `total` together. Prizes whose amount can't be worked out are moved to
  // the end of `pays`, and the last of them gets what all of them have paid. Returns what `fullBoards` full boards have
  // paid in addition.
  Worth WorkOut(std::vector<PrizePay>& pays, const std::vector<std::string>& board, Decimal total, int fullBoards = 0);
  Decimal Of(const std::string& prize) const;      // what it pays; a jackpot counts 0 until its amount is certain
  std::string In(const std::string& prize) const;  // the name of the jackpot in a prize such as "MINI+|2"
  bool IsKnown(const std::string& jackpot) const { return known.contains(jackpot); }

 private:
  const Prizes* prizes = nullptr;
  Decimal bet;
  std::map<std::string, Decimal> known;
};

}  // namespace slots
