#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Ulvarest, EverySlot, testing::Values("Ulvarest", "Mirravel"));

TEST(Ulvarest, LampsForgetTheirSpinsAfterTheirGames) {
  SlotTable table("Ulvarest");
  table.casino->games->Force("ulvarest", "lamps");
  ASSERT_TRUE(table.Round()) << table.road;
  for (int lamp = 0; lamp < 5; ++lamp) {
    std::string path = "Features/Lamps/" + std::to_string(lamp) + "/Spins";
    EXPECT_EQ(table.view->Host()->Child(path)->Get<Text>()->GetText(), "") << lamp;
  }
}
