#include "play/panel/SlotGameSpinCounter.h"
#include "support/DealtTable.h"

INSTANTIATE_TEST_SUITE_P(Keldrovin, EverySlot, testing::Values("Keldrovin"));

namespace {

struct Hall : DealtTable {
  Hall() : DealtTable("Keldrovin") {}
  SymbolContainer* Cell(int cell) { return view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolOnReel(cell / 5); }
  Object* Frost() { return game->Host()->Child("Reels/Frost"); }
  void Deal(const char* answer) { casino->games->Force("keldrovin", answer); }
};

}  // namespace

// Whatever comes together, each of it is played, and in the end stand the win and the window that the casino told.
TEST(Keldrovin, PlaysAllThatASpinHasWon) {
  Hall table;
  std::string seen;
  auto tell = [&](const char* popup) {
    table.view->Host()->Child("Popups")->Child(popup)->Get<SlotGamePopup>()->ActiveStateChanged.Subscribe(
        &table.world, [&seen, popup](bool on) {
          if (on) seen += std::string(popup) + " ";
        });
  };
  for (const char* popup : {"FsStart", "FsExtra", "FsSummary"}) tell(popup);
  table.game->WinChanged.Subscribe(&table.world, [](Decimal win, float, bool) { EXPECT_GE(win, 0); });
  int most = 0;  // rows of the field
  table.view->ReelsSpinner()->ReelStopped.Subscribe(
      &table.world, [&](int reel) { most = std::max(most, table.view->ReelsSpinner()->ReelAt(reel)->RowCount()); });
  const struct {
    const char* answer;
    std::string road, popups;
    int rows;
  } cases[] = {
      {"two-fires", "Anticipate ReturnToStopAnimation Stop Reset ", "", 3},
      {"fires-that-only-pay", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset ", "", 3},
      {"respins", "Stop ShowWinLines ShowResult Reset ", "", 4},
      {"respins-without-their-end", "Stop ShowWinLines ShowResult Reset ", "", 4},
      {"respins-and-fires", "Anticipate ReturnToStopAnimation Stop ShowWinLines ShowResult PlayBonusGame Reset ",
       "FsStart FsSummary ", 4},
      {"respins-in-free-spins", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset ", "FsStart FsSummary ", 4},
      {"more-free-spins", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset ", "FsStart FsExtra FsSummary ",
       3}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.answer);
    seen.clear();
    most = 0;
    table.Deal(one.answer);
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_EQ(table.road.substr(0, table.road.find("Reset ") + 6), "Play ReceiveData ShowStopAnimation " + one.road);
    EXPECT_EQ(seen, one.popups);
    EXPECT_EQ(most, one.rows);
    LineOutputPtr last = table.view->Output();
    EXPECT_EQ(table.game->DataStorage().Win(), last->CumulWin);
    for (int cell = 0; cell < 15; ++cell) EXPECT_EQ(table.Cell(cell)->SymbolId(), last->LastWindow()[cell]) << cell;
    table.world.Run(1, 0.05f);
    EXPECT_TRUE(table.Frost()->Children().empty());  // all has thawed
  }
}

// What lands below the ice counts as a fire; for lines the wolf above it does.
TEST(Keldrovin, CountsWhatLiesBelowTheIce) {
  Hall table;
  table.DealtTable::Deal(
      {{0,
        R"({"window": [1, 7, 11, 8, 5, 11, 2, 9, 4, 10, 4, 11, 8, 1, 7], "special": {"symb": 11, "fs_triggered": 2}, "cumul_win": 0, "fs_left": 2})"},
       {3,
        R"({"game_mode": "FG", "window": [4, 7, 11, 8, 4, 3, 11, 3, 5, 9, 11, 4, 4, 7, 5], "line_wins": [{"symb": 3, "line": 0, "deg": 3, "win": "3.00"}],
                                 "watermarks": ["", "", "", "", "", "", "2", "", "", "", "", "", "", "", ""], "wild_poses": [6], "special": {"symb": 11, "fs_triggered": 1}, "cumul_win": 3, "fs_left": 2})"},
       {0,
        R"({"game_mode": "FG", "window": [4, 7, 5, 8, 4, 3, 8, 3, 5, 9, 7, 4, 4, 7, 5], "cumul_win": 3, "fs_left": 1})"},
       {0,
        R"({"game_mode": "FG", "window": [4, 7, 5, 8, 4, 3, 8, 3, 5, 9, 7, 4, 4, 7, 5], "cumul_win": 3, "fs_left": 0})"}});
  auto shines = [&](int cell) {  // above the board, as what
    SymbolContainer* twin = table.view->ReelsSpinner()->ReelAt(cell % 5)->GetTwinSymbol(cell / 5);
    return twin->Group()->GetAlpha() > 0 ? twin->SymbolId() : -1;
  };
  auto seen = [&](std::vector<int> cells, std::vector<int> symbols) {
    return table.RunUntil([&] { return std::ranges::equal(cells, symbols, {}, shines); });
  };
  table.game->Play(1);
  ASSERT_TRUE(table.RunUntil([&] { return table.view->IsFreeSpins(); }));
  EXPECT_TRUE(seen({5, 6, 7}, {3, 0, 3}));
  EXPECT_TRUE(seen({2, 6, 10}, {11, 11, 11}));
  EXPECT_TRUE(table.RunUntil([&] { return table.Cell(6)->SymbolId() == 0; }));
  ASSERT_TRUE(table.Rest());
}

// Whoever leaves finds three rows when he comes back, and each wolf of his free spins under its ice.
TEST(Keldrovin, IsAsItWasForWhoComesBack) {
  Hall table;
  for (const char* answer : {"free-spins", "respins", "respins-in-free-spins"})
    for (float after = 3; after < 40; after += 5.3f) {
      SCOPED_TRACE(std::string(answer) + " left after " + std::to_string(after));
      table.Deal(answer);
      table.game->Play(1);
      table.world.Run(after, 0.05f);
      table.Leave();
      table.world.Run(0.5f, 0.05f);
      EXPECT_TRUE(table.Frost()->Children().empty());
      Json state;
      try {
        state = table.casino->games->Recover("keldrovin", table.casino->player);
        table.casino->games->Finish("keldrovin", table.casino->player);
      } catch (const standin::Refusal&) {  // it was over
      }
      table.Open();
      for (int reel = 0; reel < 5; ++reel) EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(reel)->RowCount(), 3);
      if (state["output"]["fs_left"].Int() > 0) {
        table.game->Recover(state);
        size_t frozen = 0;
        for (const Json& mark : state["output"]["watermarks"].Items()) frozen += !mark.Text().empty();
        EXPECT_EQ(table.Frost()->Children().size(), frozen);
      }
      ASSERT_TRUE(table.Rest());
      EXPECT_FALSE(table.view->IsFreeSpins());
      table.casino->games.emplace(AssetRoot() / "games", 3);  // without what was still to come
      table.casino->player.plays.clear();
      ASSERT_TRUE(table.Round());
    }
}
