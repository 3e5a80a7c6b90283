#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Ambrevon, EverySlot, testing::Values("Ambrevon"));
INSTANTIATE_TEST_SUITE_P(Ambrevon, FeatureLeaving,
                         testing::Values(Feature{"Ambrevon", "wilds", 14}, Feature{"Ambrevon", "free-spins", 46}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Ambrevon, FeatureAnswers,
                         testing::Values(Answers{"Ambrevon",
                                                 {{"lose", "Stop Reset "},
                                                  {"credits", "Stop ShowWinLines ShowResult Reset "},
                                                  {"jackpot", "Stop Reset "},
                                                  {"wilds", "Stop ShowWinLines ShowResult Reset "},
                                                  {"two-presents", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Ambrevon, ToldByAnswers,
    testing::Values(
        Told{
            "Ambrevon",
            "MorePresentsThanHearts",
            R"([{"window": [-1,1,-1,2,-1, 3,0,4,5,6, 7,8,9,1,2], "feature": [{"type": 0, "credits": "5.00"}, {"type": 2, "wilds": 2, "window": [[-1,1,-1,2,-1],[3,0,4,0,6],[7,8,9,0,2]]}], "wild_pos_with_extra": 6, "cumul_win": 5}])",
            {.shows = {{8, 0}, {13, 0}}}},
        Told{
            "Ambrevon",
            "MoreSpinsFlyOnce",
            R"([{"window": [-1,0,-1,2,-1, 3,1,4,5,6, 7,8,9,1,2], "feature": [{"type": 3, "fs_left": 1}], "fs_triggered": 1, "fs_left": 1},
  {"window": [-1,0,-1,2,-1, 3,1,4,5,6, 7,8,9,1,2], "feature": [{"type": 3, "retrigger": 1}], "fs_triggered": 1, "retrigger": 1, "fs_left": 1},
  {"window": [-1,3,-1,2,-1, 3,1,4,5,6, 7,8,9,1,2]}])",
            {.said = {"FREE SPINS"}, .unsaid = {"MORE SPINS"}}}),
    NameOfTold);

// Each present belongs to the wild of its number; what is odd among them stays a plain wild, and the round goes on.
TEST(Ambrevon, OpensWhatItUnderstands) {
  for (auto [presents, left] : {std::pair(R"([])", "0 0"),
                                {R"([{"type":1,"mult":3}])", "12 0"},
                                {R"([{"type":7},{"type":0,"jackpot":"Mini"}])", "0 12"},
                                {R"([{"type":2,"wilds":2},{"type":3},{"type":1}])", "0 12"}}) {
    SlotTable table("Ambrevon");
    table.casino->games->ForceAnswer(
        "ambrevon",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"playPrize":2,"output":{"window":[-1,0,-1,5,-1,6,2,7,0,3,8,3,6,9,6],"wild_pos_with_extra":3,"cumul_win":2,"spin_line_win":0,"feature":)") +
            presents + "}}"));
    ASSERT_TRUE(table.Round()) << presents;
    auto symbol = [&](int reel, int row) {
      return std::to_string(table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(row)->Id);
    };
    EXPECT_EQ(symbol(1, 0) + " " + symbol(3, 1), left) << presents;
    EXPECT_EQ(table.game->DataStorage().Win(), 2) << presents;
  }
}
