#pragma once
#include <optional>
#include <vector>

#include "engine/base/Decimal.h"

namespace slots {

// What a paid spin and the free spins that it has brought have won by now. The casino's sums of the free spins hold the
// paid one, or begin anew behind it; each spin is paid by itself, or all with the last. No answer says which: the first
// sum of a free spin tells. If the paid spin wins 5 and its free spins 2 and 1, the sums are 5, 7 and 8, or 5, 2 and 3.
// Either way 8 were won.
class RunningTotal {
 public:
  struct Spin {       // as its answer tells it
    Decimal sum;      // the casino's; 0: it says none
    Decimal own;      // what this spin has certainly won
    int amounts = 1;  // so many were added up to `own`, each rounded to a cent
    Decimal prize;    // what was paid for it
  };
  // Returns what was won with this spin. `before`: without it; none: this is the paid spin.
  Decimal Add(const Spin& spin, std::optional<Decimal> before);
  // The player has come back to a free spin: what the paid one has won by itself isn't known any more.
  void Resume() { leftOut = 0; }
  Decimal LeftOut() const { return leftOut.value_or(0); }  // by the casino's sums: the paid spin's win

  // A recorded series has one prize for all of its spins. Returns what was paid for each, if their sums come to that
  // prize; else all of it comes with the last.
  static std::vector<Decimal> PrizesOf(const std::vector<Decimal>& sums, Decimal prize);

 private:
  std::optional<Decimal> opening;  // the paid spin's win, from the first free spin on
  std::optional<Decimal> leftOut;  // nothing: no sum of a free spin has told yet
  Decimal paid = 0;                // for all spins that were seen
};

}  // namespace slots
