#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Vessomar, EverySlot, testing::Values("Vessomar"));

// Its features come in their order, and all that they pay is in the win in the end.
TEST(Vessomar, WalksThroughItsFeatures) {
  SlotTable table("Vessomar");
  for (auto [answer, win, rounds] : {std::tuple("respins", 41.6, 1), {"grand", 1127.8, 1}, {"free-spins", 647.2, 7}}) {
    int finishes = table.casino->finishes;
    table.casino->games->Force("vessomar", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_TRUE(table.road.starts_with("Play ReceiveData ShowStopAnimation Anticipate Stop PlayBonusGame Reset "))
        << answer << ": " << table.road;
    EXPECT_EQ(table.casino->finishes, finishes + rounds) << answer;
    EXPECT_NEAR(table.game->DataStorage().Win(), win, 0.001) << answer;
  }
}
