#include "support/SlotTable.h"
#include "support/Told.h"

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
INSTANTIATE_TEST_SUITE_P(
    Dovrenne, ToldByAnswers,
    testing::Values(Told{
        "Dovrenne",
        "SpinWithoutAMultiplier",
        R"([{"game_mode": "BG", "window": [10,1,2,3,4, 5,10,6,7,8, 1,2,10,3,4], "special": {"scatters": 3, "pos": [0,6,12], "fs_win": 1, "wheel_stop": 1}, "fs_left": 1},
  {"game_mode": "FG0", "window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "mult": 1, "line_wins": [{"line": 1, "symb": 1, "deg": 3, "win": 2}], "cumul_win": 2}])",
        {}}),
    NameOfTold);

// Those of free spins are wild, and two of them are enough.
TEST(Dovrenne, AwaitsWheelsInFreeSpinsToo) {
  SlotTable table("Dovrenne");
  table.casino->games->Force("dovrenne", "wheel-within");
  ASSERT_TRUE(table.Round());
  EXPECT_NE(table.road.find("Anticipate Stop ShowWinLines ShowResult PlayBonusGame "), std::string::npos) << table.road;
}
