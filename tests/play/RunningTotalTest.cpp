#include <utility>

#include "play/records/RunningTotal.h"

#include <gtest/gtest.h>

using namespace play;

// Each spin: the casino's sum, what it has certainly won, how many amounts that was added up from, what was paid; and
// what was won by then.
TEST(RunningTotal, HoldsAllThatWasWon) {
  struct Told {
    RunningTotal::Spin spin;
    Decimal won;
  };
  const Decimal cent = Decimal(1).DividedBy(100, 2);
  for (const auto& [name, spins] : std::initializer_list<std::pair<const char*, std::vector<Told>>>{
           {"sums go on", {{{5, 5, 1, 5}, 5}, {{7, 2, 1, 2}, 7}, {{7, 0, 1, 0}, 7}}},
           {"sums begin anew", {{{5, 5, 1, 5}, 5}, {{2, 2, 1, 2}, 7}, {{3, 1, 1, 1}, 8}}},
           {"the first of them wins more than the paid spin",
            {{{5, 5, 1, 5}, 5}, {{9, 9, 1, 9}, 14}, {{10, 1, 1, 1}, 15}}},
           {"its win isn't known", {{{5, 5, 1, 5}, 5}, {{9, 0, 0, 9}, 14}, {{10, 1, 1, 1}, 15}}},
           {"two lines are rounded up", {{{5, 5, 1, 5}, 5}, {{5 + cent * 3, cent * 5, 2, cent * 3}, 5 + cent * 3}}},
           {"sums are missing", {{{5, 5, 1, 5}, 5}, {{0, 0, 1, 0}, 5}, {{0, 3, 1, 3}, 8}}},
           {"all is paid with the last", {{{5, 5, 1, 0}, 5}, {{7, 2, 1, 0}, 7}, {{0, 0, 1, 7}, 7}}},
           {"and summed up anew", {{{5, 5, 1, 0}, 5}, {{2, 2, 1, 0}, 7}, {{4, 2, 1, 9}, 9}}}}) {
    RunningTotal total;
    std::optional<Decimal> before;
    for (const Told& told : spins) {
      before = total.Add(told.spin, before);
      EXPECT_EQ(*before, told.won) << name;
    }
    EXPECT_EQ(total.Add({1, 1, 1, 1}, {}), 1) << name << ": the next series begins";
  }
}

// Who comes back to a free spin finds the casino's sum, and no later one counts twice.
TEST(RunningTotal, NeverTellsTooMuchAfterComingBack) {
  RunningTotal total;
  EXPECT_EQ(total.Add({7, 2, 1, 0}, {}), 7);
  total.Resume();
  EXPECT_EQ(total.Add({8, 1, 1, 0}, 7), 8);
  EXPECT_EQ(total.Add({8, 0, 1, 8}, 8), 8);
}

TEST(RunningTotal, SharesOutTheOnePrizeOfARecording) {
  using Sums = std::vector<Decimal>;
  EXPECT_EQ(RunningTotal::PrizesOf({5, 7, 9}, 9), (Sums{5, 2, 2}));
  EXPECT_EQ(RunningTotal::PrizesOf({5, 2, 4}, 9), (Sums{5, 2, 2}));
  EXPECT_EQ(RunningTotal::PrizesOf({5, 7}, 20), (Sums{0, 20}));
}
