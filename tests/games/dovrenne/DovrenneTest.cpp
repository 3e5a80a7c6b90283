#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Dovrenne, EverySlot, testing::Values("Dovrenne"));
INSTANTIATE_TEST_SUITE_P(Dovrenne, FeatureLeaving,
                         testing::Values(Feature{"Dovrenne", "wheel-money", 14}, Feature{"Dovrenne", "tolvane", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Dovrenne, FeatureAnswers,
                         testing::Values(Answers{
                             "Dovrenne",
                             {{"lose", "Stop Reset "},
                              {"line-win", "Stop ShowWinLines ShowResult Reset "},
                              {"wheel-money", "Anticipate Stop PlayBonusGame Reset "},
                              {"tolvane", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// Those of free spins are wild, and two of them are enough.
TEST(Dovrenne, AwaitsWheelsInFreeSpinsToo) {
  SlotTable table("Dovrenne");
  table.casino->games->Force("dovrenne", "wheel-within");
  ASSERT_TRUE(table.Round());
  EXPECT_NE(table.road.find("Anticipate Stop ShowWinLines ShowResult PlayBonusGame "), std::string::npos) << table.road;
}
