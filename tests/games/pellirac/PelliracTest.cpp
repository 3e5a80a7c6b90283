#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Pellirac, EverySlot, testing::Values("Pellirac"));

// Books bring free spins, and a symbol that covers its reels.
TEST(Pellirac, OpensItsBooks) {
  SlotTable table("Pellirac");
  table.casino->games->Force("pellirac", "three-free-spins");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(table.casino->finishes, 5);
  EXPECT_EQ(table.game->DataStorage().Win(), 124);
  EXPECT_FALSE(table.view->IsInSeries());
}
