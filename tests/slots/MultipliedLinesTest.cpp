#include <gtest/gtest.h>

#include <tuple>

#include "slots/kit/round/Multiplied.h"

using namespace slots;

// Whether a line's win holds its multipliers, and whether these add or multiply, follows from what the spin has won.
TEST(MultipliedLines, PayWhatTheSpinHasWon) {
  struct Case {
    const char* win;
    std::vector<Decimal> by;
    MultipliedLines sums;
    const char* pays;
    Decimal times;
  };
  auto won = [](double sum) { return Decimal(sum); };
  for (const Case& one : {Case{"0.40", {10}, {.won = won(4)}, "4", 10},                  // told without
                          {"4.00", {10}, {.won = won(4)}, "4", 10},                      // told with it
                          {"4.00", {10}, {.won = won(50)}, "4", 1},                      // something else has won, too
                          {"0.40", {10}, {.won = won(30), .told = won(4)}, "4", 10},     // and the lines' sum is known
                          {"0.40", {10}, {.won = won(30), .others = won(26)}, "4", 10},  // or the others'
                          {"0.40", {2, 3}, {.won = won(2)}, "2", 5},                     // they add
                          {"0.40", {2, 3}, {.won = won(2.4)}, "2.4", 6},                 // they multiply
                          {"2.40", {2, 3}, {.won = won(2.4)}, "2.4", 1},                 // either: each says its own
                          {"2.40", {2, 3}, {.won = won(2.4), .times = 6}, "2.4", 6},
                          {"0.40", {Decimal(2.5)}, {.won = won(1)}, "1", Decimal(2.5)},
                          {"0.40", {10}, {}, "0.40", 1}}) {
    std::vector<LineWin> wins{LineWin::On(1, 3, *Decimal::Parse(one.win))};
    wins[0].By = one.by;
    one.sums.Settle(wins);
    EXPECT_EQ(wins[0].Win, *Decimal::Parse(one.pays)) << one.win << " of " << one.sums.won.value_or(0);
    EXPECT_EQ(wins[0].Times, one.times) << one.win << " of " << one.sums.won.value_or(0);
  }
}

// Of two ways of one symbol that are told with their multipliers, the one that runs through a single multiplier tells
// what both on the other come to.
TEST(MultipliedLines, TellWhatSeveralComeTo) {
  for (auto [through, both, times] : {std::tuple("0.40", "1.20", 6), {"0.40", "1", 5}, {"0.40", "3", 1}}) {
    std::vector<LineWin> wins{LineWin::On(1, 3, *Decimal::Parse(through)), LineWin::On(2, 3, *Decimal::Parse(both))};
    wins[0].By = {2};
    wins[1].By = {2, 3};
    MultipliedLines{.won = SumOf(wins)}.Settle(wins);
    EXPECT_EQ(wins[0].Times, 2);
    EXPECT_EQ(wins[1].Times, times) << both;
  }
}
