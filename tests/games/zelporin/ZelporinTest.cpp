#include "core/IPlayer.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Zelporin, EverySlot, testing::Values("Zelporin"));
INSTANTIATE_TEST_SUITE_P(Zelporin, FeatureLeaving,
                         testing::Values(Feature{"Zelporin", "free-spins", 14}, Feature{"Zelporin", "between", 5}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Zelporin, FeatureAnswers,
                         testing::Values(Answers{"Zelporin",
                                                 {{"lose", "Stop Reset "},
                                                  {"between", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Zelporin, ToldByAnswers,
    testing::Values(Told{
        "Zelporin",
        "GhostsOfTheSpinBefore",
        R"([{"game_mode": "FG", "FG_wild_reel": 0, "window": [1,2,3,4,5,6, 7,0,8,0,1,2, 3,4,5,6,7,8, 1,2,3,4,5,6], "changed_symbols": [8], "final_window": [1,2,3,4,5,6, 7,0,0,0,1,2, 3,4,5,6,7,8, 1,2,3,4,5,6]}])",
        {.shows = {{0, 1}, {6, 7}, {8, 0}}}}),
    NameOfTold);

// Free spins are gone with whoever had won them, and so is their ghost, also while it flies.
TEST(Zelporin, TheGhostLeavesWithItsPlayer) {
  SlotTable table("Zelporin");
  table.casino->games->Force("zelporin", "free-spins");
  table.game->Play(1);
  for (int i = 0; i < 4'000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
  table.casino->refuses = true;
  table.Refuse();
  core::IPlayer::Current->DemoUpdated.Raise(false);
  ASSERT_TRUE(table.Rest());
  EXPECT_FALSE(table.view->IsFreeSpins());
  EXPECT_TRUE(table.Round());
}

// Two pumpkins are celebrated if they pay, and only then.
TEST(Zelporin, LetsPumpkinsRestThatHaveWonNothing) {
  SlotTable table("Zelporin");
  int celebrated = 0;
  table.game->GetBelow<FreeSpinAward>()->ScattersFirstAnimationStarted.Subscribe(&table.world,
                                                                                 [&](int, int) { ++celebrated; });
  for (auto [pays, shown] : {std::pair(0, 0), {3, 2}}) {
    Json output = *Json::Parse(
        R"({"game_mode": "BG", "line_wins": [], "fs_left": 0, "window": [10,2,3,4,5,6, 7,10,8,9,1,2, 3,4,5,6,7,8, 1,2,3,4,5,6], "special": {"symb": 10, "deg": 2, "fs_triggered": 0, "pos": [0, 7]}})");
    output.At("special").Set("scatters_win", pays);
    output.Set("cumul_win", pays);
    table.casino->games->ForceAnswer("zelporin",
                                     Json::Object({{"betAmount", 1}, {"playPrize", pays}, {"output", output}}));
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_EQ(std::exchange(celebrated, 0), shown) << pays;
  }
}
