#include "engine/ui/Touch.h"
#include "slots/kit/prizes/PickScreen.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Cresvin, EverySlot, testing::Values("Cresvin"));
INSTANTIATE_TEST_SUITE_P(Cresvin, FeatureLeaving,
                         testing::Values(Feature{"Cresvin", "blast", 8}, Feature{"Cresvin", "beetles", 24},
                                         Feature{"Cresvin", "storm", 24}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Cresvin, FeatureAnswers,
                         testing::Values(Answers{
                             "Cresvin",
                             {{"lose", "Stop Reset "},
                              {"line-win", "Stop ShowWinLines ShowResult Reset "},
                              {"blast", "Stop Reset "},
                              {"beetles", "Anticipate Stop PlayBonusGame Reset "},
                              {"powder", "Anticipate Stop PlayBonusGame Reset "},
                              {"storm", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Cresvin, ToldByAnswers,
    testing::Values(Told{
        "Cresvin",
        "WildsInVain",
        R"([{"game_mode": "FG0", "window": [0,1,2,3,4, 5,6,7,8,0, 1,2,3,4,5], "window_expanWild": [0,1,2,3,0, 0,6,7,8,0, 0,2,3,4,0],
                 "fs_left": 0, "cumul_win": 0}])",
        {.said = {"WILDs, but no win this time"}, .shows = {{10, 0}, {14, 0}}}}),
    NameOfTold);

// Chests come up at the crosses and line up; whichever is opened holds what the casino has drawn.
TEST(Cresvin, FindsItsFreeGamesInAnyChest) {
  SlotTable table("Cresvin");
  table.casino->games->Force("cresvin", "storm");
  auto* chests = table.game->Host()->Child("Chests")->Get<PickScreen>();
  std::vector<Button*> cards = chests->GetAllBelow<Button>(Inactive::Include);
  table.game->Play(1);
  for (int i = 0; i < 4000 && !cards[2]->IsSwitchedOn(); ++i) table.world.Step(0.05f);
  table.world.Run(0.6f, 0.05f);
  for (size_t i = 1; i < cards.size(); ++i) {
    Vec2 step = cards[i]->Host()->WorldCenter() - cards[i - 1]->Host()->WorldCenter();
    EXPECT_GT(step.x, 200);
    EXPECT_NEAR(step.y, 0, 1);
  }
  Touch::Current().Tap(cards[2]->Host());
  const Image* thing = cards[2]->Host()->Child("Body/Thing")->Get<Image>();
  table.world.Run(0.5f, 0.05f);
  EXPECT_EQ(thing->GetPicture()->Name(), "games/cresvin/chest_open");
  table.world.Run(2, 0.05f);  // then what was won shines out of it
  EXPECT_EQ(thing->GetPicture()->Name(), "games/cresvin/chest_fg2");
  EXPECT_TRUE(table.Rest());
}

// Beetles cover what stands on their reel; dynamite elsewhere still says what it is worth.
TEST(Cresvin, KeepsTheNumbersThatNoBeetleCovers) {
  SlotTable table("Cresvin");
  table.casino->games->ForceAnswer(
      "cresvin",
      *Json::Parse(
          R"({"betAmount": 1, "playPrize": 0, "output": {"window": [11,0,5,6,7, 5,11,6,7,8, 6,5,8,9,5], "game_mode": "FG0",
    "multipliers": [5, 3], "window_expanWild": [11,0,5,6,7, 5,0,6,7,8, 6,0,8,9,5], "line_wins": [], "cumul_win": 0, "fs_left": 0}})"));
  EXPECT_TRUE(table.Round()) << table.road;
  auto written = [&](int reel, int row) {
    return table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolOnReel(row)->GetBelow<Text>();
  };
  ASSERT_TRUE(written(0, 0));
  EXPECT_EQ(written(0, 0)->GetText(), "x5");
  EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(1)->GetSymbolInfo(1)->Id, 0);
}

// Only in a sandstorm the reels turn from the middle outwards.
TEST(Cresvin, TurnsFromTheLeftWhileNoStormBlows) {
  SlotTable table("Cresvin");
  auto first = [&](bool inStorm) {  // the reel that begins
    for (int i = 0; i < 8'000; ++i) {
      table.world.Step(0.02f);
      for (int reel = 0; table.view->IsFreeSpins() == inStorm && reel < 5; ++reel)
        if (table.view->ReelsSpinner()->ReelAt(reel)->State() != ReelState::Stop) return reel;
    }
    return -1;
  };
  table.casino->games->Force("cresvin", "storm");
  table.game->Play(1);
  EXPECT_EQ(first(false), 0);
  EXPECT_EQ(first(true), 2);
  EXPECT_TRUE(table.Rest());
}
