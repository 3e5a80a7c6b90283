#include "games/quimbly/Quimbly.h"

#include "support/DealtTable.h"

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
    for (int cell = 0; cell < 15; ++cell) window += std::to_string(table.SymbolAt(cell)) + " ";
    EXPECT_EQ(window, one.window) << one.answer;
  }
}

// The light stops on the symbol that has won, whatever our own ring has there.
TEST(Quimbly, LightsWhatHasWon) {
  DealtTable table("Quimbly");
  table.Deal({{0.3, R"({"initial_window": [[7, 7, 7, 8, 9], [3, 4, 5, 6, 8], [4, 5, 6, 8, 3]], "initial_win": "0.10",
                        "initial_winning_lines": [{"line": [0, 1, 2, 3, 4], "winning_symbol": 7, "combination_degree": 3, "win": "0.10"}],
                        "secondary_outer_glowing_positions": [1, 5, 30], "secondary_cursor_slow_start_position": 72, "secondary_cursor_stop_position": 82,
                        "secondary_winning_symbol": 7, "secondary_win": "0.20", "secondary_window_initial_glowing_positions": [0, 1, 2]})"}});
  ASSERT_TRUE(table.Round());
  auto items = table.game->GetAllBelow<games::quimbly::BonusGameSymbolItem>(Inactive::Include);
  const PicturePtr sevens = Picture::Find(table.view->Config()->GetIcon(7)->Icon);
  std::vector<int> lit;
  for (int i = 0; i < std::ssize(items); ++i)
    if (items[i]->Picture() == sevens) lit.push_back(i);
  EXPECT_EQ(lit, (std::vector{1, 5, 30}));
}
