#pragma once
#include <optional>
#include <vector>

#include "engine/base/Decimal.h"

namespace slots {

// What a series has won by now: the spin that was paid for, and the free spins that it has won. The casino's sums of
// these free spins hold that spin, or begin anew behind it; each is paid by itself, or all with the last. No answer says
// which: the first that tells enough decides it for the series. If the paid spin wins 5 and its free spins 2 and 1, the
// sums are 5, 7 and 8, or 5, 2 and 3: the series has won 8 in either.
class RunningTotal {
 public:
  struct Spin {       // as its answer tells it
    Decimal sum;      // the casino's sum; 0: it says none
    Decimal own;      // of this spin alone; 0: it doesn't say that
    Decimal atLeast;  // what this spin has certainly won
    Decimal prize;    // what was paid for it
  };
  // Returns what the series has won with this spin. `before`: what it had won without it; none: this spin begins it.
  Decimal Add(const Spin& spin, std::optional<Decimal> before);
  // The player has come back into a series. Had its last spin won nothing, there was nothing to pay.
  void Resume(bool hasWon) { paysLater &= hasWon; }
  Decimal LeftOut() const { return leftOut.value_or(0); }  // by the casino's sums

  // A recorded series has one prize for all of its spins. Returns what was paid for each, if their sums come to that
  // prize; else all of it comes with the last.
  static std::vector<Decimal> PrizesOf(const std::vector<Decimal>& sums, Decimal prize);

 private:
  bool BeginsAnew(const Spin& spin, Decimal before, Decimal paid) const;

  std::optional<Decimal> leftOut;  // nothing: none of the sums has told yet
  bool paysLater = false;          // what free spins win, and what has won them, is paid as one
};

}  // namespace slots
