#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Yarnoth, EverySlot, testing::Values("Yarnoth"));
INSTANTIATE_TEST_SUITE_P(Yarnoth, FeatureLeaving,
                         testing::Values(Feature{"Yarnoth", "three-booths", 30}, Feature{"Yarnoth", "oasis", 40}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Yarnoth, FeatureAnswers,
                         testing::Values(Answers{"Yarnoth",
                                                 {{"lose", "Stop Reset "},
                                                  {"tease", "Stop Reset "},
                                                  {"three-booths", "Stop ShowWinLines ShowResult Reset "},
                                                  {"jackpot", "Stop Reset "},
                                                  {"caravan", "Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                                                  {"treasury", "Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// Whatever is said to lie in a booth, the round ends, and its keys lie where they were sent.
TEST(Yarnoth, BoothsSellWhatTheyKnow) {
  for (
      auto [wares, last] :
      {std::pair(R"([],"wild_features":[])", "0 2 3"),
       {R"([0],"wild_features":[])", "0 2 3"},
       {R"([0],"wild_features":[{"wf":"elephant","wild_reel":0}])", "0 2 3"},
       {R"([0],"wild_features":[{"wf":"add_wild","wild_reel":3,"add_wilds_poses":[1]}])", "0 2 3"},
       {R"([0,2],"wild_features":[{"wf":"add_wild","wild_reel":0,"add_wilds_poses":[1,99,-3]},{"fg_type":"FG1","fg_num":0,"wild_reel":2}])",
        "0 0 3"}}) {
    SlotTable table("Yarnoth");
    table.casino->games->ForceAnswer(
        "yarnoth",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"playPrize":0,"output":{"game_mode":"BG","window":[0,2,3,4,5,6,7,0,9,1,2,3,4,5,6],"wild_reels":)") +
            wares + "}}"));
    ASSERT_TRUE(table.Round()) << wares;
    std::string shown;
    for (int reel = 0; reel < 3; ++reel)
      shown += (reel ? " " : "") + std::to_string(table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(0)->Id);
    EXPECT_EQ(shown, last) << wares;
  }
}

// Answers needn't say twice that there are free games.
TEST(Yarnoth, FreeGamesOfABoothNeedNoScatters) {
  SlotTable table("Yarnoth");
  table.casino->games->ForceAnswer(
      "yarnoth",
      *Json::Parse(
          R"({"betAmount":1,"playPrize":0,"output":{"game_mode":"BG","window":[0,2,3,4,5,6,7,1,9,1,2,3,4,5,6],"fs_left":2,"wild_reels":[0],"wild_features":[{"fg_type":"FG1","fg_num":2,"wild_reel":0}]}})"));
  table.game->Play(1);
  for (int i = 0; i < 4000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
  EXPECT_TRUE(table.view->IsFreeSpins());
}
