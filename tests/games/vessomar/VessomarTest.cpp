#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Vessomar, EverySlot, testing::Values("Vessomar"));

// Its features come in their order, and all that they pay is in the win in the end. The grand prize may come with a
// place.
TEST(Vessomar, WalksThroughItsFeatures) {
  SlotTable table("Vessomar");
  int grands = 0;
  for (auto& popup : table.grands) popup->ActiveStateChanged.Subscribe(&table.world, [&](bool on) { grands += on; });
  table.casino->change = [](Json& output) {
    if (output.Has("show_prize_pay"))
      for (Json& paid : output.At("show_prize_pay").Items())
        if (paid["prize"].Text() == "Grand") paid.Set("pos", 0);
  };
  for (auto [answer, win, rounds] : {std::tuple("respins", 41.6, 1), {"grand", 1127.8, 1}, {"free-spins", 647.2, 7}}) {
    int finishes = table.casino->finishes;
    table.casino->games->Force("vessomar", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_TRUE(table.road.starts_with("Play ReceiveData ShowStopAnimation Anticipate Stop PlayBonusGame Reset "))
        << answer << ": " << table.road;
    EXPECT_EQ(table.casino->finishes, finishes + rounds) << answer;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
  }
  EXPECT_EQ(grands, 1);
}
