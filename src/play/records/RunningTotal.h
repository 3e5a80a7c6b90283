#pragma once
#include <optional>
#include <vector>

#include "engine/data/Field.h"

namespace play {

// Works out what a paid spin and its free spins have won so far. The sums in answers to free spins include the paid
// spin in some games, and not in others. Suppose that the paid spin wins 5 and its free spins win 2 and 1. Then the
// sums are 5, 7 and 8 in some games, and 5, 2 and 3 in others. Both mean that 8 were won. The sum of the first free
// spin shows which kind of game it is.
class RunningTotal {
 public:
  struct Spin {       // what the answer to a spin says
    Decimal sum;      // the casino's sum; 0 if there is none
    Decimal own;      // what this spin alone has certainly won
    int amounts = 1;  // of how many amounts `own` is the sum; each was rounded to a cent
    Decimal prize;    // the amount that was credited to the player
  };
  // Returns what was won including this spin. `before` is what was won without it, or no value for the paid spin.
  Decimal Add(const Spin& spin, std::optional<Decimal> before);
  // Call it when the player comes back into free spins: then it isn't known what the paid spin has won.
  void Resume() { leftOut = 0; }
  Decimal LeftOut() const { return leftOut.value_or(0); }  // the paid spin's win, if the casino's sums don't include it

  bool HasFreeSpins() const { return opening.has_value(); }  // whether one was added
  Json Written() const;

  // For recorded games, which have a single prize for all of their spins. Returns the prize of each spin, if their sums
  // add up to it. Otherwise the last spin gets the whole prize.
  static std::vector<Decimal> PrizesOf(const std::vector<Decimal>& sums, Decimal prize);

 private:
  std::optional<Decimal> opening = maybe("opening");  // the paid spin's win, from the first free spin on
  std::optional<Decimal> leftOut = maybe("leftOut");  // no value until a free spin has shown it
  Decimal paid = field("paid");                       // the sum of all prizes so far
};

}  // namespace play
