#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Farrowin, EverySlot, testing::Values("Farrowin"));
INSTANTIATE_TEST_SUITE_P(Farrowin, FeatureLeaving,
                         testing::Values(Feature{"Farrowin", "prizes", 7}, Feature{"Farrowin", "night", 12}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Farrowin, FeatureAnswers,
                         testing::Values(Answers{"Farrowin",
                                                 {{"lose", "Stop Reset "},
                                                  {"no-elephant", "Anticipate Stop Reset "},
                                                  {"prizes", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"grand", "Anticipate Stop Reset "},
                                                  {"sunrise", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"night", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Farrowin, ToldByAnswers,
    testing::Values(Told{
        "Farrowin",
        "BlankTexts",
        R"([{"game_mode": "BG", "window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "windowmisc": [" "," "," "," "," "," "," "," "," "," "," "," "," "," "," "]}])",
        {.unsaid = {"No elephant"}}}),
    NameOfTold);

// By night all animals sleep. The day has them again.
TEST(Farrowin, SleepsByNight) {
  SlotTable table("Farrowin");
  table.casino->games->Force("farrowin", "empty-night");
  table.game->Play(1);
  for (int i = 0; i < 4000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
  for (int cell = 0; cell < 15; ++cell)
    EXPECT_EQ(table.view->Config()->GetIcon(table.SymbolAt(cell))->SymbolType, SlotSymbolType::Blank) << cell;
  EXPECT_TRUE(table.Rest());
  for (int cell = 0; cell < 15; ++cell) EXPECT_LT(table.SymbolAt(cell), 9) << cell;
}

// Whoever stops the reels by hand wins the same.
TEST(Farrowin, CollectsAfterAStopByHand) {
  SlotTable table("Farrowin");
  table.casino->games->Force("farrowin", "prizes");
  table.game->Play(1);
  table.world.Run(0.2f, 0.05f);
  table.game->Stop();
  ASSERT_TRUE(table.Rest()) << table.road;
  EXPECT_NE(table.road.find("StopImmediate"), table.road.npos) << table.road;
  EXPECT_EQ(table.view->DataStorage()->Win(), Decimal(13.8));
}
