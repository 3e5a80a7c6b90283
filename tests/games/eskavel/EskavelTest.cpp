#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Eskavel, EverySlot, testing::Values("Eskavel"));
INSTANTIATE_TEST_SUITE_P(Eskavel, FeatureLeaving,
                         testing::Values(Feature{"Eskavel", "respins", 40}, Feature{"Eskavel", "free-spins", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Eskavel, FeatureAnswers,
                         testing::Values(Answers{"Eskavel",
                                                 {{"lose", "Stop Reset "},
                                                  {"lines", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "},
                                                  {"better-frame", "Stop PlayBonusGame Reset "}}}));

// Respins that can't be shown only pay: no curtain stays before the reels.
TEST(Eskavel, PaysRespinsWithoutAWindow) {
  SlotTable table("Eskavel");
  table.casino->lacks = "output/window";
  table.casino->games->Force("eskavel", "respins");
  ASSERT_TRUE(table.Round());
  EXPECT_GT(table.view->DataStorage()->Win(), 0);
  EXPECT_EQ(table.view->Host()->Child("Reels/Curtain/Cloth")->Rect().position.y, 500);
}
