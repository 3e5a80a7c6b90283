#include "slots/kit/respins/RespinReels.h"
#include "support/DealtTable.h"

INSTANTIATE_TEST_SUITE_P(Xandrel, EverySlot, testing::Values("Xandrel"));
INSTANTIATE_TEST_SUITE_P(Xandrel, FeatureLeaving,
                         testing::Values(Feature{"Xandrel", "fg0", 30}, Feature{"Xandrel", "fg3", 24},
                                         Feature{"Xandrel", "free-spins", 16}),
                         NameOfFeature);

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
  money.clear();
  read.clear();
  table.PlayUntil(look);
  EXPECT_TRUE(money.ends_with("5 ")) << money;
  EXPECT_NE(read.find("|1 + 3|"), read.npos) << read;
  EXPECT_EQ(read.find("-"), read.npos) << read;
}

// Cherries win with a wild on the last reel. Where "prizewin" goes on from spin to spin, each has won what the sum grew
// by, and the game no more than that.
TEST(Xandrel, SaysWhatEachSpinOfAGameHasWon) {
  DealtTable table("Xandrel");
  const std::string begin =
      R"({"window": [9, 8, 7, 13, 8, 8, 8, 12, 4, 7, 6, 13], "fs_type": "BG", "line_wins": [{"symb": 8, "line": 1, "deg": 3, "win": "1.00"}], "fs_left": 0, )";
  const std::string cherries =
      begin +
      R"("windowmisc": ["", "", "", "2", "", "", "", "FG2", "", "", "", "2"], "cumul_win": "3.00", "fg_win": "2.00", "fg": [
        {"fs_type": "FG2", "line_wins": [{"symb": 9, "deg": 2, "win": "2.00"}], "window": [4, 5, 6, 13, 9, 9, 3, 0, 1, 2, 3, 13], "windowmisc": ["", "", "", "2", "", "", "", "", "", "", "", "2"], "cumul_win": "3.00"}]})";
  auto money = [](const char* prizewin, const char* sum) {
    return R"({"fs_type": "FG3", "window": [4, 5, 6, 13, 11, 3, 2, 11, 1, 2, 3, 13], "windowmisc": ["", "", "", "2", "100", "", "", "0", "", "", "", "2"], "prizewin": ")" +
           std::string(prizewin) + R"(", "cumul_win": ")" + sum + "\"}";
  };
  const std::string running =
      begin +
      R"("windowmisc": ["", "", "", "2", "", "", "", "FG3", "", "", "", "2"], "cumul_win": "5.00", "fg_win": "4.00", "fg": [)" +
      money("1.00", "2.00") + "," + money("2.00", "3.00") + "," + money("4.00", "5.00") + "]}";
  table.Deal({{3, cherries.c_str()}, {5, running.c_str()}});
  auto* reels = table.game->GetBelow<RespinReels>(Inactive::Include);
  std::set<int> lit;
  std::set<std::string> read;
  auto look = [&] {
    for (int cell = 4; cell < 8 && cell < reels->ReelsCount(); ++cell)
      if (SymbolContainer* twin = reels->ReelAt(cell)->GetTwinSymbol(0); twin && twin->Group()->GetAlpha() > 0)
        lit.insert(cell);
    for (Text* one : table.game->GetAllBelow<Text>()) read.insert(one->GetText());
    return false;
  };
  table.PlayUntil(look);
  EXPECT_EQ(lit, (std::set<int>{4, 5, 7}));
}

// A game of the keys during free spins leaves nothing behind, and their counter comes back.
TEST(Xandrel, CountsFreeSpinsOnAfterAGame) {
  DealtTable table("Xandrel");
  table.Deal(
      {{2,
        R"({"window": [6, 9, 9, 11, 8, 8, 8, 12, 9, 7, 6, 11], "windowmisc": ["", "", "", "500", "", "", "", "FG4", "", "", "", "100"],
            "fs_type": "BG", "line_wins": [{"symb": 8, "line": 1, "deg": 3, "win": "2.00"}], "cumul_win": "2.00", "fs_left": 8,
            "special": {"symb": 12, "deg": 1, "win": "0.00", "fs_win": 8, "pos": [7]}})"},
       {3,
        R"({"window": [9, 8, 7, 13, 8, 8, 8, 12, 4, 7, 6, 13], "windowmisc": ["", "", "", "2", "", "", "", "FG2", "", "", "", "2"],
            "fs_type": "FG4", "line_wins": [{"symb": 8, "line": 1, "deg": 3, "win": "1.00"}], "cumul_win": "5.00", "fs_left": 7, "fg_win": "2.00",
            "fg": [{"fs_type": "FG2", "line_wins": [{"symb": 9, "deg": 2, "win": "2.00"}], "window": [4, 5, 6, 13, 9, 9, 3, 0, 1, 2, 3, 13],
                    "windowmisc": ["", "", "", "2", "", "", "", "", "", "", "", "2"], "cumul_win": "5.00"}]})"}});
  auto* counter = table.game->Host()->Child("Features/FsCounter")->Get<CanvasGroup>();
  auto* gate = table.game->Host()->Child("Reels/PrizeGames/Window/Gate")->Get<Image>();
  ASSERT_TRUE(table.PlayUntil([&] { return counter->GetAlpha() == 0 && gate->GetAlpha() == 1; }));
  EXPECT_TRUE(
      table.RunUntil([&] { return table.view->IsFreeSpins() && counter->GetAlpha() == 1 && gate->GetAlpha() == 0; }));
}
