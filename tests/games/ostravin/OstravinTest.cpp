#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Ostravin, EverySlot, testing::Values("Ostravin"));
INSTANTIATE_TEST_SUITE_P(Ostravin, FeatureLeaving, testing::Values(Feature{"Ostravin", "respins", 24}, Feature{"Ostravin", "full-columns", 30}), NameOfFeature);

// Bamboo multiplies, baskets fall and pay, and so do full towers. What a cane says shows once all reels stand.
TEST(Ostravin, PaysForItsTowers) {
  SlotTable table("Ostravin");
  for (auto [answer, win] : {std::pair("wilds", 6.2), {"stacks", 2.4}, {"respins", 2.22}, {"full-columns", 35.0}}) {
    table.casino->games->Force("ostravin", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_NEAR(table.game->DataStorage().Win(), win, 0.001) << answer;
  }
}
