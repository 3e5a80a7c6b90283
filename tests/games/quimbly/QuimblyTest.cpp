#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Quimbly, EverySlot, testing::Values("Quimbly"));

// Every win sends the light round; where it strikes, more symbols land on the reels and the lines pay again.
TEST(Quimbly, BringsWhatTheLightStrikes) {
  SlotTable table("Quimbly");
  const struct {
    const char* answer;
    std::string road, window;
  } cases[] = {
      {"lose", "Stop Reset ", "10 6 8 4 9 8 9 3 9 7 4 10 2 3 5 "},
      {"miss", "Stop ShowWinLines ShowResult PlayBonusGame Reset ", "10 6 8 10 9 8 9 10 9 7 4 8 2 3 5 "},
      {"one-strike", "Stop ShowWinLines ShowResult PlayBonusGame Reset ", "10 3 10 4 4 10 10 10 10 10 9 10 10 3 6 "}};
  for (const auto& one : cases) {
    table.casino->games->Force("quimbly", one.answer);
    ASSERT_TRUE(table.Round()) << one.answer << ": " << table.road;
    EXPECT_TRUE(table.road.ends_with(one.road)) << one.answer << ": " << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), table.game->DataStorage().PlayResponse()->PlayPrize) << one.answer;
    std::string window;
    for (int cell = 0; cell < 15; ++cell)
      window += std::to_string(table.view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolInfo(cell / 5)->Id) + " ";
    EXPECT_EQ(window, one.window) << one.answer;
  }
}
