#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Zarvel, EveryInstant, testing::Values("Zarvel"));

// Each number of hits that wins stands beside the board, and all of them in the rules, with what the most balls bring.
TEST(Zarvel, SaysWhatHitsPay) {
  InstantTable table("Zarvel");
  table.Offer("[[0, 2], [3, 0], [0, 0], [0, 0.5], [0, 10], [9, 100]]");
  EXPECT_EQ(table.Words("Board/Table/Ladder"), "0 2 3 0.50 4 10 5 100");
  EXPECT_EQ(table.Words("Rules/Window/View/Pages/Pays/Grid"), "5 100 4 10 3 0.50 2 0 1 0 0 2");
  table.Offer("null");
  EXPECT_EQ(table.Words("Board/Table/Ladder") + table.Words("Rules/Window/View/Pages/Pays/Grid"), "");
}
