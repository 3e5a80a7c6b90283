#include <numeric>

#include "engine/ui/CanvasGroup.h"
#include "games/pennavor/Dice.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Pennavor, EverySlot, testing::Values("Pennavor"));
INSTANTIATE_TEST_SUITE_P(Pennavor, FeatureLeaving,
                         testing::Values(Feature{"Pennavor", "money", 24}, Feature{"Pennavor", "chest-light", 70},
                                         Feature{"Pennavor", "island-giant", 60}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Pennavor, FeatureAnswers,
                         testing::Values(Answers{
                             "Pennavor",
                             {{"lose", "Stop Reset "},
                              {"lighthouse", "Stop ShowWinLines ShowResult Reset "},
                              {"money", "Anticipate Stop PlayBonusGame Reset "},
                              {"chest-light", "Anticipate Stop PlayBonusGame Reset "},
                              {"chest-mirror", "Anticipate Stop PlayBonusGame Reset "},
                              {"island-giant", "Anticipate Stop PlayBonusGame Reset "},
                              {"more-free-games", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Pennavor, ToldByAnswers,
    testing::Values(Told{
        "Pennavor",
        "LightOfTheLastGame",
        R"([{"game_mode": "FG0", "window": [10,1,2,3,4, 5,6,10,7,8, 1,2,3,4,10, 5,6,7,8,1, -1,2,-1,3,-1], "special": {"map_type": "Chest", "fg_type": "FG0", "fs_triggered": 1}, "fs_left": 1},
  {"game_mode": "BG", "window": [0,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7, 8,1,2,3,4, -1,5,-1,6,-1], "wild_expand": [{"poses_from": [0], "poses_to": [6,11]}], "fs_left": 0}])",
        {.shows = {{6, 0}, {11, 0}}}}),
    NameOfTold);

// The reels are there again whenever they turn, whoever has opened the chart.
TEST(PennavorChart, MakesRoomForTheReels) {
  SlotTable table("Pennavor");
  auto* reels = table.view->Host()->Child("Reels")->Get<CanvasGroup>();
  for (const char* answer : {"lose", "money", "chest-giant"}) {
    table.Tap(table.view->Host()->Child("Features/Map"));
    table.world.Run(1, 0.05f);
    EXPECT_EQ(reels->GetAlpha(), 0) << answer;
    table.casino->games->Force(table.casino->game, answer);
    table.game->Play(1);
    table.world.Run(0.6f, 0.05f);
    EXPECT_EQ(reels->GetAlpha(), 1) << answer;
    ASSERT_TRUE(table.Rest());
    table.world.Run(1, 0.05f);
    EXPECT_EQ(reels->GetAlpha(), 1) << answer;
  }
}

// A giant shows only what the casino says. Free games that no place of the chart brings begin all the same.
TEST(PennavorGiant, LeavesReelsThatDifferToThemselves) {
  SlotTable table("Pennavor");
  std::vector<int> window = {1, 2, 3, 4, 5, 6, 7, 8, 9, 1, 2, 3, 4, 5, 6, 7, 8, 9, 1, 2, 9, 3, 9, 4, 9};
  auto answer = [&](Json output) {
    table.casino->games->ForceAnswer(
        "pennavor", Json::Object({{"betAmount", 1}, {"playPrize", 0}, {"output", output.Set("window", window)}}));
  };
  answer(Json::Object(
      {{"game_mode", "BG"}, {"fs_left", 1}, {"special", Json::Object({{"fs_triggered", 1}, {"fg_type", "FG2"}})}}));
  answer(Json::Object({{"game_mode", "FG2"}, {"fs_left", 0}}));
  ASSERT_TRUE(table.Round());
  EXPECT_EQ(table.casino->plays, 2);
  for (int cell = 0; cell < 25; ++cell)
    if (const SlotIcon* shown = table.view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolInfo(cell / 5);
        shown && (cell < 20 || cell % 2)) {
      EXPECT_EQ(shown->Id, window[cell]) << cell;
      EXPECT_EQ(table.view->Host()->Child("Reels/Reel_" + std::to_string(cell % 5))->Get<CanvasGroup>()->GetAlpha(), 1);
    }
}

// Whatever the way to her next find, the dice tell it.
TEST(PennavorDice, ShowEachWayOfTheChart) {
  engine::Random random(4);
  for (int steps = 1; steps <= 18; ++steps)
    for (int i = 0; i < 100; ++i) {
      std::vector<int> faces = games::pennavor::Dice::FacesFor(steps, random);
      EXPECT_EQ(std::accumulate(faces.begin(), faces.end(), 0), steps);
      EXPECT_TRUE(faces.size() <= 3 && std::ranges::all_of(faces, [](int face) { return face >= 1 && face <= 6; }))
          << steps;
    }
}
