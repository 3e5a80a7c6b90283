#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Rovelline, EverySlot, testing::Values("Rovelline"));
INSTANTIATE_TEST_SUITE_P(Rovelline, FeatureLeaving,
                         testing::Values(Feature{"Rovelline", "rockets", 9}, Feature{"Rovelline", "stays", 30},
                                         Feature{"Rovelline", "gathers", 34}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Rovelline, FeatureAnswers,
                         testing::Values(Answers{"Rovelline",
                                                 {{"lose", "Stop Reset "},
                                                  {"rockets", "Stop ShowWinLines ShowResult Reset "},
                                                  {"wheel-money", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"stays", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"gathers", "Anticipate Stop PlayBonusGame Reset "}}}));

// Sparks without the window they leave, and free spins of a kind that nobody knows.
TEST(Rovelline, GoesOnWithoutWhatAnAnswerLeavesOut) {
  SlotTable table("Rovelline");
  int series = 0;
  table.view->FreeSpinsChanged.Subscribe(&table.world, [&](bool begins) { series += begins; });
  auto play = [&](const std::string& output) {
    table.casino->games->ForceAnswer("rovelline",
                                     *Json::Parse(R"({"betAmount":1,"playPrize":0,"output":)" + output + "}"));
    return table.Round();
  };
  ASSERT_TRUE(
      play(R"({"game_mode":"BG","window":[1,2,0,4,5,1,2,3,4,5,6,7,6,7,6],"wild_positions":[5],"cumul_win":0})"));
  EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(0)->GetSymbolInfo(1)->Id, 0);
  ASSERT_TRUE(play(
      R"({"game_mode":"BG","window":[8,2,3,4,5,1,2,8,4,5,6,7,6,7,8],"special":{"wheel":"star","fs_win":2},"fs_left":2,"cumul_win":0})"));
  EXPECT_EQ(series, 1);
}
