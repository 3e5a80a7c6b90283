#include "support/SlotTable.h"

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
    for (int i = 0; i < 2'000 && table.road.find(" Stop ") == std::string::npos; ++i) {
      if (one.isHasty) table.game->Stop();
      table.world.Step(0.02f);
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
