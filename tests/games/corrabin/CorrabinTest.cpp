#include "slots/kit/prizes/Meter.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Corrabin, EverySlot, testing::Values("Corrabin"));
INSTANTIATE_TEST_SUITE_P(Corrabin, FeatureLeaving,
                         testing::Values(Feature{"Corrabin", "free-spins", 40}, Feature{"Corrabin", "money", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Corrabin, FeatureAnswers,
                         testing::Values(Answers{
                             "Corrabin",
                             {{"lose", "Stop Reset "},
                              {"line-win", "Stop ShowWinLines ShowResult Reset "},
                              {"two-saucers", "Stop Reset "},
                              {"free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"money", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// Letters stay from spin to spin until their word is complete, also for who comes back.
TEST(Corrabin, KeepsItsLetters) {
  SlotTable table("Corrabin");
  auto lit = [&] {
    return std::ranges::count_if(table.view->Host()->Child("Words")->GetAllBelow<MeterLamp>(Inactive::Include),
                                 &MeterLamp::IsLit);
  };
  std::vector<long> shown, told;
  table.view->AllReelsAreStarted.Subscribe(&table.world, [&] {
    if (!table.view->IsFreeSpins()) return;
    shown.push_back(lit());
    told.push_back(0);
    Json output = table.view->DataStorage()->PlayResponse()->Output;
    for (const Json& word : output["all_spins_jackpots_collections_list"].Items())
      told.back() += static_cast<long>(word.Size());
  });
  table.casino->games->Force("corrabin", "free-spins");
  ASSERT_TRUE(table.Round()) << table.road;
  ASSERT_GT(shown.size(), 3u);
  told.pop_back();
  shown.erase(shown.begin());  // what one spin tells stands there when the next begins
  EXPECT_EQ(shown, told);
  EXPECT_EQ(lit(), 0);

  Json output = *Json::Parse(
      R"({"game_mode": "FG", "window": [0, 0, 3, 4, 5, 5, 6, 7, 8, 9, 1, 2, 3, 4, 5], "wild_count": 2, "cumul_win": "15.00", "win_for_wilds": "15.00", "fs_left": 0,
    "wilds_list_info": [{"pos": 0, "collection": "30", "collection_full": true}, {"pos": 1, "collection": "32"}], "all_spins_jackpots_collections_list": [[], [], [], ["32"]], "base_bet": 1})");
  table.casino->games->ForceAnswer(
      "corrabin", Json::Object({{"betAmount", 50}, {"playPrize", 15}, {"textGame", false}, {"output", output}}));
  table.game->Play(50);
  ASSERT_TRUE(table.Rest()) << table.road;
  EXPECT_EQ(lit(), 1) << "one saucer completes a word, the next begins it anew";
  EXPECT_TRUE(table.view->Won().HasCelebrated()) << "big for the bet, whatever the bonus was bought for";
}

// One letter beside an amount, a wild without anything, a jackpot nobody knows: the round goes on.
TEST(Corrabin, TakesWhatItGets) {
  SlotTable table("Corrabin");
  for (
      const char* wilds :
      {"[]",
       R"([{"pos": 0, "collection": "30", "credits": "1.00", "FS": ""}, {"pos": 1, "collection": " ", "credits": ""}, {"pos": 99}])",
       R"([{"pos": 0, "collection": "97", "collection_full": true, "credits": "much", "FS": "-1", "expand": true}])"}) {
    Json output = Json::Object({{"game_mode", "FG"},
                                {"window", std::vector<int>{0, 0, 3, 4, 5, 5, 6, 7, 8, 9, 1, 2, 3, 4, 5}},
                                {"wild_count", 2},
                                {"cumul_win", "2.00"},
                                {"win_for_wilds", "2.00"},
                                {"fs_left", 0},
                                {"wilds_list_info", *Json::Parse(wilds)}});
    table.casino->games->ForceAnswer(
        "corrabin", Json::Object({{"betAmount", 1}, {"playPrize", 2}, {"textGame", false}, {"output", output}}));
    EXPECT_TRUE(table.Round()) << wilds;
    EXPECT_EQ(table.Shown(), "2") << wilds;
  }
}
