#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Ivrelline, EverySlot, testing::Values("Ivrelline"));

TEST(Ivrelline, PaysWithEachNewTicket) {
  SlotTable table("Ivrelline");
  for (const char* answer : {"respins", "line-and-respins", "grand"}) {
    standin::Cents before = table.casino->player.balance;
    table.casino->games->Force("ivrelline", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_TRUE(table.road.ends_with("PlayBonusGame Reset ")) << answer << ": " << table.road;
    double win = static_cast<double>(table.casino->player.balance - before + 100) / 100;
    EXPECT_GT(win, 5) << answer;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
  }
}
