#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Jossamir, EverySlot, testing::Values("Jossamir"));
INSTANTIATE_TEST_SUITE_P(Jossamir, FeatureLeaving,
                         testing::Values(Feature{"Jossamir", "wild", 18}, Feature{"Jossamir", "free-spins", 65},
                                         Feature{"Jossamir", "respins", 50}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Jossamir, FeatureAnswers,
                         testing::Values(Answers{"Jossamir",
                                                 {{"lose", "Stop Reset "},
                                                  {"wild", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "},
                                                  {"both", "Stop PlayBonusGame Reset "},
                                                  {"full", "Stop PlayBonusGame Reset "}}}));

// Whatever an answer says too much or leaves out: the player has his win, and plays on.
TEST(Jossamir, GoesOnWithWhatDoesNotFit) {
  SlotTable table("Jossamir");
  for (
      const char* rest :
      {R"("respin_data":[])", R"("respin_data":[{"type":"Respin"}])",
       R"("wheel":{"wheel_type":"Credits","color_group":"2","active_symbols":[0,1],"value":"1.50"})",
       R"("wheel":{"wheel_type":"Something","color_group":"7","active_symbols":[5,-3,99]})",
       R"("wheel":{"wheel_type":"Wild","color_group":"1","active_symbols":[0,5,40]})",
       R"("special":{"fs_triggered":0},"wheel":{"wheel_type":"FG","color_group":"1","active_symbols":[0]})",
       R"("special":{"fs_triggered":4},"wheel":{"wheel_type":"FG","color_group":"1","active_symbols":[0,4]})",  // and
                                                                                                                // none
                                                                                                                // is
                                                                                                                // left
       R"("respin_data":[{"type":"Initial","new_prize_poses":[0,1,5]},{"type":"Respin","respins_left":0,"new_prize_poses":[7],"wheel":{"wheel_type":"Wild"},"filled":true},{"type":"Final","windowmisc":[" ","?","2"]}])"}) {
    table.casino->games->ForceAnswer(
        "jossamir",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"output":{"window":[1,2,3,4,5,11,6,7,8,1,2,11,3,4,5,6,7,11],"line_wins":[],"cumul_win":7,)") +
            rest + "}}"));
    ASSERT_TRUE(table.Round()) << rest;
    EXPECT_EQ(table.game->DataStorage().Win(), 7) << rest;
    EXPECT_FALSE(table.view->IsInSeries());
    EXPECT_FALSE(table.game->Host()->Child("Features/FsCounter")->Get<play::SlotGameSpinCounter>()->IsActive()) << rest;
  }
}
