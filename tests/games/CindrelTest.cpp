#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Cindrel, EverySlot, testing::Values("Cindrel", "Ossavel"));

// Wilds multiply, prizes fall and pay, and so do full columns.
TEST(Cindrel, PaysForWhatHasFallen) {
  SlotTable table("Cindrel");
  for (auto [answer, win] : {std::pair("wilds", 6.2), {"stacks", 2.4}, {"respins", 2.22}, {"full-columns", 35.0}}) {
    table.casino->games->Force("cindrel", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_NEAR(table.game->DataStorage().Win(), win, 0.001) << answer;
  }
}
