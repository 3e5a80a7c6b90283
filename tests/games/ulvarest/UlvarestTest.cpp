#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Ulvarest, EverySlot, testing::Values("Ulvarest", "Mirravel"));
INSTANTIATE_TEST_SUITE_P(Ulvarest, FeatureLeaving,
                         testing::Values(Feature{"Ulvarest", "lamps", 26}, Feature{"Ulvarest", "free-spins", 16}),
                         NameOfFeature);

TEST(Ulvarest, LampsForgetTheirSpinsAfterTheirGames) {
  SlotTable table("Ulvarest");
  table.casino->games->Force("ulvarest", "lamps");
  ASSERT_TRUE(table.Round()) << table.road;
  for (int lamp = 0; lamp < 5; ++lamp) {
    std::string path = "Features/Lamps/" + std::to_string(lamp) + "/Spins";
    EXPECT_EQ(table.view->Host()->Child(path)->Get<Text>()->GetText(), "") << lamp;
  }
}

// The panel counts what coins pay as they light up, not with the lines before.
TEST(Ulvarest, PaysItsCoinsWhenTheyShine) {
  SlotTable table("Ulvarest");
  std::string seen;
  Decimal last;
  table.view->DataStorage()->WinChanged.Subscribe(&table.world, [&](Decimal win) {
    if (std::exchange(last, win) != win) seen += win.Rounded(1).Text() + " ";
  });
  table.view->GetBelow<FreeSpinAward>()->ScattersFirstAnimationStarted.Subscribe(&table.world, [&](int, int) {
    if (seen.find("coins") == seen.npos) seen += "coins ";
  });
  table.casino->games->Force("ulvarest", "free-spins");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(seen.substr(0, 14), "0.4 coins 5.4 ");
}
