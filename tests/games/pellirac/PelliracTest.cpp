#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Pellirac, EverySlot, testing::Values("Pellirac"));

// Books that only pay bring no free spins; the others bring a symbol that covers its reels.
TEST(Pellirac, OpensItsBooks) {
  SlotTable table("Pellirac");
  for (auto [answer, win, rounds] : {std::tuple("books-that-pay", 2.0, 1), {"free-spins", 124.0, 5}}) {
    int finishes = table.casino->finishes;
    table.casino->games->Force("pellirac", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(table.casino->finishes, finishes + rounds) << answer;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
    EXPECT_FALSE(table.view->IsInSeries()) << answer;
  }
}
