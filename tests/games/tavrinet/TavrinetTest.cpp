#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Tavrinet, EverySlot, testing::Values("Tavrinet"));
INSTANTIATE_TEST_SUITE_P(Tavrinet, FeatureLeaving,
                         testing::Values(Feature{"Tavrinet", "boost", 12}, Feature{"Tavrinet", "jackpot-game", 20},
                                         Feature{"Tavrinet", "free-spins", 14}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Tavrinet, FeatureAnswers,
                         testing::Values(Answers{"Tavrinet",
                                                 {{"lose", "Stop Reset "},
                                                  {"coins", "Stop Reset "},
                                                  {"boost", "Stop Reset "},
                                                  {"jackpot-game", "Stop PlayBonusGame Reset "},
                                                  {"free-spins", "Stop PlayBonusGame Reset "}}}));

// Dynamite multiplies a jackpot that lies open already: it pays the difference, and says so on the coin.
TEST(Tavrinet, DynamiteMultipliesJackpots) {
  SlotTable table("Tavrinet");
  table.casino->games->Force("tavrinet", "boost");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(table.view->DataStorage()->Win(), 30);
  EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(0)->GetSymbolOnReel(0)->SymbolIconWithMeta()->SlotMeta, "MINI|3");
}

// A boost pays nothing itself: it raises what the jackpots have won, and WIN goes there with it.
TEST(Tavrinet, ABoostCountsAtOnce) {
  SlotTable table("Tavrinet");
  const auto& seen = Witness::Of(
      table,
      Changed(
          "tavrinet/boost", 20,
          R"({"special_prize_pay": [{"pos": 14, "original_value": "Boost1", "win": "0.00", "cumul_win": "20.00", "windowmisc": ["Mini","","","","","","","","","","","","","","Boost1"]},
    {"pos": 13, "original_value": "Upgrade", "win": "0.00", "cumul_win": "20.00"}]})"));
  EXPECT_EQ(seen.wins, (std::vector<Decimal>{0, 10, 20}));
}
