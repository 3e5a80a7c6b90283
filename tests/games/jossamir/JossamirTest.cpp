#include "support/DealtTable.h"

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
       R"("special":{"fs_triggered":4},"wheel":{"wheel_type":"FG","color_group":"1","active_symbols":[0,4]})",
       R"("respin_data":[{"type":"Initial","new_prize_poses":[0,1,5]},{"type":"Respin","respins_left":0,"new_prize_poses":[7],"wheel":{"wheel_type":"Wild"},"filled":true},{"type":"Final","windowmisc":[" ","?","2"]}])"}) {
    table.casino->games->ForceAnswer(
        "jossamir",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"output":{"window":[1,2,3,4,5,11,6,7,8,1,2,11,3,4,5,6,7,11],"line_wins":[],"cumul_win":7,)") +
            rest + "}}"));
    ASSERT_TRUE(table.Round()) << rest;
    EXPECT_EQ(table.game->DataStorage().Win(), 7) << rest;
    EXPECT_FALSE(table.view->IsFreeSpins());
    EXPECT_FALSE(table.game->Host()->Child("Features/FsCounter")->Get<play::SlotGameSpinCounter>()->IsActive()) << rest;
  }
}

// The window turns for whatever the casino says of it, and does that: six symbols bring two free spins each, or cells
// turn wild.
TEST(Jossamir, DoesWhatItsWindowSays) {
  DealtTable table("Jossamir");
  auto* counter = table.game->Host()->Child("Features/FsCounter")->Get<play::SlotGameSpinCounter>();
  table.Deal(
      {{0, R"({"window": [5, 2, 3, 4, 5, 11, 5, 7, 8, 1, 5, 12, 3, 5, 6, 7, 5, 11], "cumul_win": 0, "fs_left": 12,
                      "wheel": {"wheel_type": "FG", "color_group": "3", "active_symbols": [0, 4, 6, 10, 13, 16]}})"}});
  ASSERT_TRUE(table.PlayUntil([&] { return counter->IsActive() && counter->Value() == 12; }));
  EXPECT_FALSE(table.view->IsFreeSpins());
  ASSERT_TRUE(table.RunUntil([&] { return table.view->IsFreeSpins(); }));
  ASSERT_TRUE(table.Rest());

  table.Deal({{7, R"({"window": [1, 2, 3, 4, 5, 11, 6, 7, 8, 1, 2, 12, 3, 4, 5, 6, 7, 11], "cumul_win": 7,
                      "wheel": {"wheel_type": "Wilds", "active_symbols": [7, 14, 3]}})"}});
  ASSERT_TRUE(table.Round());
  for (int cell : {6, 12, 3}) EXPECT_EQ(table.SymbolAt(cell), 0) << cell;
}

// In respins it turns also where no firefly has its colour.
TEST(Jossamir, TurnsItsWindowForNobody) {
  SlotTable table("Jossamir");
  table.casino->change = [](Json& output) {
    for (Json& one : output.At("respin_data").Items())
      if (one["wheel"].IsObject()) one.At("wheel").Set("active_symbols", Json::List());
  };
  table.casino->games->Force("jossamir", "respins");
  table.game->Play(1);
  std::set<float> turned;
  while (!(table.canPlay && !table.game->IsBusy())) {
    table.world.Step(0.05f);
    for (Image* one : table.game->Host()->Child("Reels")->GetAllBelow<Image>())
      if (one->Host()->Name() == "Disc") turned.insert(one->Host()->Rect().rotation);
  }
  EXPECT_GT(turned.size(), 20u);
}
