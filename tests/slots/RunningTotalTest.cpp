#include <utility>

#include "slots/game/RunningTotal.h"

#include <gtest/gtest.h>

using namespace slots;

// Each spin: the casino's sum, what it says of this spin alone, what its parts have won at least, what was paid; and
// what the series has won by then.
TEST(RunningTotal, HoldsAllThatWasWon) {
  struct Told {
    RunningTotal::Spin spin;
    Decimal won;
  };
  for (const auto& [name, spins] : std::initializer_list<std::pair<const char*, std::vector<Told>>>{
           {"sums go on", {{{5, 0, 5, 5}, 5}, {{7, 0, 2, 2}, 7}, {{7, 0, 0, 0}, 7}}},
           {"sums begin anew", {{{5, 0, 5, 5}, 5}, {{2, 0, 2, 2}, 7}, {{3, 0, 1, 1}, 8}}},
           {"the first of them wins more than the paid spin",
            {{{5, 0, 5, 5}, 5}, {{9, 0, 9, 9}, 14}, {{10, 0, 1, 1}, 15}}},
           {"only this spin's own win tells", {{{5, 5, 5, 5}, 5}, {{6, 6, 6, 6}, 11}}},
           {"sums are missing", {{{5, 0, 5, 5}, 5}, {{0, 0, 0, 0}, 5}, {{0, 0, 3, 3}, 8}}},
           {"all is paid with the last", {{{5, 0, 5, 0}, 5}, {{7, 0, 2, 0}, 7}, {{0, 0, 0, 7}, 7}}}}) {
    RunningTotal sum;
    std::optional<Decimal> before;
    for (const Told& told : spins) {
      before = sum.Add(told.spin, before);
      EXPECT_EQ(*before, told.won) << name;
    }
    EXPECT_EQ(sum.Add({1, 0, 1, 1}, {}), 1) << name << ": the next series begins";
  }
}

TEST(RunningTotal, SharesOutTheOnePrizeOfARecording) {
  using Sums = std::vector<Decimal>;
  EXPECT_EQ(RunningTotal::PrizesOf({5, 7, 9}, 9), (Sums{5, 2, 2}));
  EXPECT_EQ(RunningTotal::PrizesOf({5, 2, 4}, 9), (Sums{5, 2, 2}));
  EXPECT_EQ(RunningTotal::PrizesOf({5, 7}, 20), (Sums{0, 20}));
}
