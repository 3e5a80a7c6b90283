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
  std::string prize = {};  // what holds it, where the board doesn't show that
  bool isTold = false;     // the amount is the casino's own, also of a jackpot
  bool isGuess = false;    // the answer doesn't say it, and it can't be worked out: only the prize's name is told
};

// What jackpots pay that lie on a board by their names alone. The casino may tell it only within a sum.
class JackpotWorth {
 public:
  void Begin(const Prizes& table, Decimal played) {
    prizes = &table;
    bet = played;
    known.clear();
  }
  // Works it out from prizes that have won so much together. Those whose worth can't be told come last, and the last
  // of them brings what they have paid together. Returns what `fullBoards` have brought besides.
  Worth WorkOut(std::vector<PrizePay>& pays, const std::vector<std::string>& board, Decimal total, int fullBoards = 0);
  Decimal Of(const std::string& prize) const;      // a jackpot counts once it is certain what it pays
  std::string In(const std::string& prize) const;  // its name, also once it has grown: "MINI+|2"
  bool IsKnown(const std::string& jackpot) const { return known.contains(jackpot); }

 private:
  const Prizes* prizes = nullptr;
  Decimal bet;
  std::map<std::string, Decimal> known;
};

}  // namespace slots
