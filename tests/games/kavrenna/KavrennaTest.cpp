#include "shell/widgets/PrizeWheel.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Kavrenna, EverySlot, testing::Values("Kavrenna"));
INSTANTIATE_TEST_SUITE_P(Kavrenna, FeatureLeaving,
                         testing::Values(Feature{"Kavrenna", "wheel-spins", 20},
                                         Feature{"Kavrenna", "wheel-multiplier", 18}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Kavrenna, FeatureAnswers,
                         testing::Values(Answers{"Kavrenna",
                                                 {{"lose", "Stop Reset "},
                                                  {"matches", "Stop ShowResult Reset "},
                                                  {"wheel-multiplier", "Stop ShowResult PlayBonusGame Reset "},
                                                  {"wheel-spins", "Stop ShowResult PlayBonusGame Reset "}}}));

// Strings may come too short, or not at all: the player has his win, and plays on.
TEST(Kavrenna, EndsWithoutWholeStrings) {
  SlotTable table("Kavrenna");
  for (const char* strings :
       {R"("path_A":[1,2,3])",
        R"("path_A":[0,1,2,3,4,5,0,1,2,3],"path_B":[0,1,2,3,4,5,0,1,2,3],"respins":[{"path_A":[1]}])"}) {
    table.casino->games->ForceAnswer(
        "kavrenna",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"output":{"line_wins":[{"symb":1,"deg":3,"win":2,"pos":[0,1,2]}],"cumul_win":2,)") +
            strings + "}}"));
    ASSERT_TRUE(table.Round()) << strings;
    EXPECT_EQ(table.game->DataStorage().Win(), 2) << strings;
  }
}

// Who comes back to his free spins finds what they have won by then, and the wheel where it stopped.
TEST(Kavrenna, StandsAsItWasLeft) {
  SlotTable table("Kavrenna");
  const std::string strings = R"("path_A":[0,1,2,3,4,5,0,1,2,3],"path_B":[3,4,5,0,1,2,3,4,5,0])";
  auto* wheel = table.game->GetBelow<shell::PrizeWheel>(Inactive::Include);
  const float before = wheel->Sector(0)->Parent()->Rect().rotation;
  table.game->Recover(*Json::Parse(
      R"({"betAmount":1,"playPrize":1.34,"output":{"game_mode":"FG","fs_left":5,)" + strings + R"(,"respins":[{)" +
      strings + R"(,"cumul_win":"14.20"}],"wheel_result":[{"wheel_stop":6,"type":"FG","value":10}]}})"));
  EXPECT_EQ(table.game->DataStorage().Win(), Decimal::Parse("14.20"));
  EXPECT_NE(wheel->Sector(0)->Parent()->Rect().rotation, before);
}

// A board that is a big win by itself is told before its beads vanish, and never again; the others are told together, if
// that makes one.
TEST(Kavrenna, CelebratesEachBoardByItself) {
  SlotTable table("Kavrenna");
  Decimal won;
  std::string told, big;
  table.casino->change = [&](Json& output) {
    const Decimal times = output["game_mode"].Text() == "BG" ? 5 : 50, before = won;
    Decimal small;
    auto grow = [&](Json& board) {
      const Decimal had = won;
      for (Json& one : board.At("line_wins").Items()) {
        const Decimal win = *Decimal::Parse(one["win"].Text()) * times;
        one.Set("win", win.Text());
        won += win;
      }
      board.Set("cumul_win", (won - before).Text());
      if (won - had < 10) small += won - had;
      else big += (won - had).Trimmed().Text() + " ";
    };
    grow(output);
    for (Json& one : output.At("respins").Items()) grow(one);
    if (small >= 10) big += small.Trimmed().Text() + " ";
    for (Json& one : output.At("wheel_result").Items()) one.Set("cumul_win", won.Text());
    output.Set("cumul_win", won.Text());
  };
  table.HearBigWins([&](const std::string& says) { told += SlotTable::SumIn(says).Text() + " "; });
  table.casino->games->Force("kavrenna", "wheel-spins");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_TRUE(big.starts_with("13.4 31.4 16.9 13 13 67 ")) << big;
  EXPECT_EQ(told, big);
  EXPECT_EQ(table.game->DataStorage().Win(), won);
}
