#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Obrellin, EverySlot, testing::Values("Obrellin"));
INSTANTIATE_TEST_SUITE_P(Obrellin, FeatureLeaving,
                         testing::Values(Feature{"Obrellin", "two-moles", 30}, Feature{"Obrellin", "train", 12},
                                         Feature{"Obrellin", "free-spins", 40}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Obrellin, FeatureAnswers,
                         testing::Values(Answers{"Obrellin",
                                                 {{"lose", "Anticipate Stop Reset "},
                                                  {"train", "Stop Reset "},
                                                  {"mole", "Stop ShowWinLines ShowResult Reset "},
                                                  {"two-moles", "Stop ShowWinLines ShowResult Reset "},
                                                  {"found-spins", "Stop PlayBonusGame Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Obrellin, ToldByAnswers,
    testing::Values(
        Told{
            "Obrellin",
            "SpinsOnTop",
            R"([{"game_mode": "BG", "window": [9,1,2,3,9, 4,5,6,7,8, 9,1,2,3,4], "special": {"symb": 9, "fs_win": 1, "pos": [0,4,10]}, "fs_left": 1},
  {"game_mode": "FG", "window": [9,1,2,3,9, 4,5,6,7,8, 9,1,2,3,4], "special": {"symb": 9, "fs_win": 8, "fs_triggered": 6, "pos": [0,4,10]}, "fs_left": 1},
  {"game_mode": "FG", "window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "fs_left": 0}])",
            {.said = {"6"}, .unsaid = {"8"}}},
        Told{
            "Obrellin",
            "MoneyInACrystal",
            R"([{"game_mode": "BG", "window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "wild_feature": true, "activator": 1, "activators_info": [[7, 8]], "window_after_WF": [1,2,3,4,5, 6,7,10,1,2, 3,4,5,6,7],
  "windowmisc": [" "," "," "," "," "," "," ","Credit|2.5"," "," "," "," "," "," "," "], "cumul_win": 2.5}])",
            {.said = {"2.50"}, .shows = {{7, 20}}}},
        Told{
            "Obrellin",
            "CrystalFoundTwice",
            R"([{"window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "wild_feature": true, "activator": 1, "activators_info": [[6,7,6,1,-1]], "window_after_WF": [1,2,3,4,5, 6,12,12,1,2, 3,4,5,6,7]}])",
            {.unsaid = {"drive the train to a prize!"}}}),
    NameOfTold);

// Whatever a way looks like, the moles come home and the round ends.
TEST(Obrellin, MolesFindTheirWayHome) {
  for (auto [ways, last] : {std::pair("[]", "1 2 3"),
                            {"[[0]]", "1 2 3"},
                            {"[[0,1,-10]]", "9 9 3"},
                            {"[[0,1,2]]", "9 9 3"},
                            {"[[2,1,0,-2],[14,13,-4]]", "9 9 9"},
                            {"[[0,99,-10],[-10]]", "9 2 3"}}) {
    SlotTable table("Obrellin");
    table.casino->games->ForceAnswer(
        "obrellin",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"playPrize":0,"output":{"window":[1,2,3,4,5,6,7,8,1,2,3,4,5,6,7],"wild_feature":true,"activator":7,"window_after_WF":[9,9,9,9,9,9,9,9,9,9,9,9,9,9,9],"activators_info":)") +
            ways + "}}"));
    ASSERT_TRUE(table.Round()) << ways;
    std::string shown;
    for (int reel = 0; reel < 3; ++reel)
      shown += (reel ? " " : "") + std::to_string(table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(0)->Id);
    EXPECT_EQ(shown, last) << ways;
  }
}
