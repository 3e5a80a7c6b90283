#include "support/SlotTable.h"

// These casinos may say what they like about the mode of a spin: what is played in a series was free, and is reckoned
// so.
TEST(FreeBySeries, HoldsWhateverTheAnswerSays) {
  for (auto [name, answers] :
       {std::pair("Zelporin", "free-spins"), {"Jarvossin", "free-spins"}, {"Orlavin", "chest-spins"}}) {
    SlotTable table(name);
    table.casino->change = [](Json& output) { output.Set("game_mode", "BG"); };
    table.casino->games->Force(table.casino->game, answers);
    std::shared_ptr<const PlayResult> first, now;
    table.game->Play(1);
    for (int i = 0; i < 8'000 && now == first; ++i) {
      table.world.Step(0.05f);
      if (!table.view->IsFreeSpins()) continue;
      now = table.view->DataStorage()->PlayResponse();
      if (!first) first = now;
    }
    ASSERT_NE(now, first) << name;
    EXPECT_EQ(table.view->Output()->Mode, "FG") << name;
  }
}
