#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Gelvorn, EverySlot, testing::Values("Gelvorn"));
INSTANTIATE_TEST_SUITE_P(Gelvorn, FeatureLeaving,
                         testing::Values(Feature{"Gelvorn", "free-spins", 20}, Feature{"Gelvorn", "gold", 8}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Gelvorn, FeatureAnswers,
                         testing::Values(Answers{"Gelvorn",
                                                 {{"lose", "Stop Reset "},
                                                  {"covers", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"gold", "Stop ShowWinLines ShowResult Reset "},
                                                  {"times", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"credit-win", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Gelvorn, ToldByAnswers,
    testing::Values(Told{
        "Gelvorn",
        "KegsBeforeTheirMultiplier",
        R"([{"game_mode": "BG", "window": [10,1,2,14,3, 4,10,5,14,6, 7,8,10,14,1], "final_window": [10,1,2,14,3, 4,10,5,14,6, 7,8,10,14,1], "windowmisc": ["","","","Mult|7","","","","","Mult|7","","","","","Mult|7",""],
  "special": {"symb": 10, "deg": 3, "pos": [0,6,12], "scatters_win": 1}, "spin_mult": 7, "cumul_win": 7, "cumul_win_after_mult": 7}])",
        {.counts = {1, 7}}}),
    NameOfTold);

// Armour whose money is nothing stands there without a number.
TEST(Gelvorn, WritesNothingOnArmourThatBringsNothing) {
  SlotTable table("Gelvorn");
  table.casino->games->ForceAnswer("gelvorn",
                                   *Json::Parse(R"({"betAmount": 1, "playPrize": 1, "output": {"game_mode": "BG",
    "window": [1,14,14,14,5, 6,14,14,14,1, 2,14,14,14,6], "final_window": [1,14,14,14,5, 6,14,14,14,1, 2,14,14,14,6],
    "windowmisc": ["","Credit|0","Mult","Credit|100","", "","Credit|0","Mult","Credit|100","",
                   "","Credit|0","Mult","Credit|100",""],
    "credit_win": 1, "cumul_win": 1}})"));
  ASSERT_TRUE(table.Round()) << table.road;
  std::string written;
  for (Text* text : table.view->Host()->Child("Reels/Armours")->GetAllBelow<Text>()) written += text->GetText() + ";";
  EXPECT_EQ(written, ";;1;");
}

// Armour that stands on the reels as the free spins end is part of what has won. It goes with the next spin.
TEST(Gelvorn, KeepsItsArmourUntilTheNextSpin) {
  SlotTable table("Gelvorn");
  Object* armours = table.view->Host()->Child("Reels/Armours");
  table.casino->games->Force("gelvorn", "free-spins-armour");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(armours->ChildCount(), 1);
  table.casino->games->Force("gelvorn", "lose");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(armours->ChildCount(), 0);
  EXPECT_NE(table.view->ReelsSpinner()->ReelAt(4)->GetSymbolInfo(0)->Id, 15);  // nor is the reel bare
}
