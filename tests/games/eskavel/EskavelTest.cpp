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

// The popup with their total stays until it has counted to the end, and some seconds more.
TEST(Eskavel, CountsWhatRespinsHaveWonToTheEnd) {
  SlotTable table("Eskavel");
  table.casino->games->Force("eskavel", "all-three");
  Object* total = table.view->Host()->Child("Popups/RsSummary");
  auto* collect = total->Child("Window/Buttons/Start")->Get<Button>();
  table.game->Play(1);
  float toRead = 0;
  std::string read;
  for (int i = 0; i < 4'000 && !(toRead > 0 && !total->IsShown()); ++i) {
    table.world.Step(0.05f);
    if (!total->IsShown() || !collect->IsInteractable()) continue;
    toRead += 0.05f;
    read = total->Child("Window/Number")->Get<Text>()->GetText();
  }
  EXPECT_GT(toRead, 2);
  EXPECT_EQ(read, "25.60\u00A0BYN");
}
