#include "support/DealtTable.h"

// What moves as it lands promises something: it stays still where nothing can follow, and in some games for a player in
// a hurry.
TEST(Greetings, PromiseOnlyWhatMayFollow) {
  using Cells = std::set<int>;
  const struct {
    const char *game, *answer;
    bool isHasty;
    Cells greeted;
  } cases[] = {{"Quillorn", "trough", true, {10, 14}},  // buckets, no duck
               {"Ubrallo", "lose", false, {}},          // gold
               {"Yssavel", "lose", false, {}},          // what only begins respins
               {"Yssavel", "respins", false, {5, 7, 11, 13, 14}},
               {"Dovrenne", "two-wheels", false, {0}},  // the other one stands on the last reel
               {"Hollivar", "super-free-spins", false, {2, 10, 11}},
               {"Hollivar", "super-free-spins", true, {}}};
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.game) + " " + one.answer);
    SlotTable table(one.game);
    table.casino->games->Force(table.casino->game, one.answer);
    table.game->Play(1);
    Cells greeted;
    for (int i = 0; i < 2'000; ++i) {
      if (one.isHasty) table.game->Stop();
      table.world.Step(0.02f);
      if (table.road.find(" Stop ") != std::string::npos) break;  // from now on they celebrate
      LineOutputPtr result = table.view->Output();
      for (int cell = 0; result && cell < static_cast<int>(result->Window.size()); ++cell) {
        auto [reel, row] = table.view->ReelsSpinner()->PlaceOf(cell);
        const SymbolContainer* twin = table.view->ReelsSpinner()->ReelAt(reel)->GetTwinSymbol(row);
        if (twin && twin->Group()->GetAlpha() > 0) greeted.insert(cell);
      }
    }
    EXPECT_EQ(greeted, one.greeted);
  }
}

// Scatters that win nothing are greeted as they land, and then the round ends.
TEST(Greetings, ScattersThatWinNothingAreNoFeast) {
  for (
      auto [game, result] : std::initializer_list<std::pair<const char*, const char*>>{
          {"Hollivar",
           R"({"window": [8,3,7,7,3, 8,3,9,6,8, 1,3,1,9,5], "special": {"symb": 9, "deg": 2, "pos": [7,13], "scatters": 2, "fs_triggered": 0},
                            "spin_scatters_win": "0", "cumul_win": 0})"},
          {"Kelvaro", R"({"window": [12,7,3,9,8, 6,12,10,4,2, 9,5,12,11,7, 10,8,2,6,9], "cumul_win": "0.00",
                           "special": [{"symb": 12, "deg": 3, "win": "0.00", "fs_win": 0, "pos": [0,6,12]}]})"},
          {"Lorbiss", R"({"window": [8,6,1,0,5, 9,8,0,9,6, 5,7,2,7,9, -1,-1,2,-1,-1], "cumul_win": 0,
                           "special": {"symb": 0, "deg": 2, "pos": [3,7], "fs_triggered": 0}})"}}) {
    SCOPED_TRACE(game);
    DealtTable table(game);
    int celebrated = 0;
    table.view->GetBelow<FreeSpinAward>()->ScattersFirstAnimationStarted.Subscribe(&table.world,
                                                                                   [&](int, int) { ++celebrated; });
    table.Deal({{0, result}});
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_EQ(celebrated, 0);
  }
}
