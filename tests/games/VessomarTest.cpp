#include "slots/kit/HoldAndWin.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Vessomar, EverySlot, testing::Values("Vessomar"));

// Its features come in their order, once each, and all that they pay is in the win in the end.
TEST(Vessomar, WalksThroughItsFeatures) {
  SlotTable table("Vessomar");
  const struct {
    const char *answer, *road;
    double win;
    int rounds;
  } cases[] = {
      {"respins", "Stop PlayBonusGame Reset ", 41.6, 1},
      {"grand", "Stop PlayBonusGame Reset ", 1127.8, 1},
      {"free-spins", "Anticipate Stop PlayBonusGame Reset ", 647.2, 7},
  };
  for (const auto& one : cases) {
    int finishes = table.casino->finishes;
    table.casino->games->Force("vessomar", one.answer);
    ASSERT_TRUE(table.Round()) << one.answer << ": " << table.road;
    EXPECT_TRUE(table.road.starts_with(std::string("Play ReceiveData ShowStopAnimation ") + one.road)) << one.answer << ": " << table.road;
    EXPECT_EQ(table.casino->finishes, finishes + one.rounds) << one.answer;
    EXPECT_NEAR(table.game->DataStorage().Win(), one.win, 0.001) << one.answer;
  }
}
