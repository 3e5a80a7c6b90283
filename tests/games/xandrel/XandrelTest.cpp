#include "support/DealtTable.h"

INSTANTIATE_TEST_SUITE_P(Xandrel, EverySlot, testing::Values("Xandrel"));

// What a spin has won is what the sum grows by, with the money on the last reel: beside the line's win or within it.
TEST(Xandrel, CountsTheMoneyOnItsLastReelOnce) {
  DealtTable table("Xandrel");
  std::string money, read;
  auto look = [&] {
    if (std::string now = table.game->DataStorage().Win().Text(); !money.ends_with(now + " ")) money += now + " ";
    for (Text* one : table.game->GetAllBelow<Text>())
      if (std::string words = one->GetText();
          words.find_first_of("+4") != words.npos && read.find("|" + words + "|") == read.npos)
        read += "|" + words + "|";
    return false;
  };
  table.Deal(
      {{5,
        R"({"window": [1, 2, 4, 11, 3, 3, 3, 11, 5, 6, 7, 13], "windowmisc": ["", "", "", "0", "", "", "", "100", "", "", "", "2"],
                      "fs_type": "BG", "line_wins": [{"symb": 3, "line": 1, "deg": 3, "win": "4.00"}], "cumul_win": "5.00", "fs_left": 0})"},
       {5,
        R"({"window": [9, 8, 7, 11, 8, 8, 8, 12, 4, 7, 6, 11], "windowmisc": ["", "", "", "100", "", "", "", "FG0", "", "", "", "100"],
                      "fs_type": "BG", "line_wins": [{"symb": 8, "line": 1, "deg": 3, "win": "1.00"}], "cumul_win": "5.00", "fs_left": 0, "fg_win": "4.00",
                      "fg": [{"fs_type": "FG0", "fs_left": 1, "line_wins": [], "window": [4, 5, 6, 13, 7, 0, 9, 11, 1, 2, 3, 11], "prizewin": "4.00",
                              "windowmisc": ["", "", "", "2", "", "", "", "300", "", "", "", "100"], "cumul_win": "1.00"},
                             {"fs_type": "FG0", "fs_left": 0, "line_wins": [{"symb": 3, "deg": 3, "win": "1.00"}], "window": [4, 5, 6, 13, 3, 0, 3, 11, 1, 2, 5, 11],
                              "windowmisc": ["", "", "", "2", "", "", "", "300", "", "", "", "100"], "cumul_win": "5.00"}]})"}});
  table.PlayUntil(look);
  EXPECT_EQ(money, "0 5 ");
  EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(3)->GetSymbolOnReel(0)->SymbolIconWithMeta()->SlotMeta, Prizes::none);
  money.clear(), read.clear();
  table.PlayUntil(look);
  EXPECT_TRUE(money.ends_with("5 ")) << money;
  EXPECT_NE(read.find("|1 + 3|"), read.npos) << read;
  EXPECT_EQ(read.find("-"), read.npos) << read;
}
