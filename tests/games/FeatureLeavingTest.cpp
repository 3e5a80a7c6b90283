#include "support/SlotTable.h"

// A player may leave in the middle of whatever plays. Who comes back goes on with the free spins that are left, and plays.
TEST(FeatureLeaving, LeadsBackIntoTheGame) {
  const std::pair<const char*, std::vector<const char*>> games[] = {
      {"Lunvarro", {"picks", "multipliers"}},
      {"Galvessin", {"free-spins", "many-multipliers"}},
      {"Orlavin", {"chest-spins"}},
      {"Gorvessa", {"free-spins"}},
      {"Dunmarrow", {"sisters", "free-spins"}},
      {"Quarvel", {"pictures", "ladder", "rings-multiplied", "free-spins"}},
      {"Kelvaro", {"wheel"}},
      {"Brastow", {"free-spins"}},
      {"Estravoy", {"free-spins"}},
      {"Vessomar", {"respins", "free-spins"}},
      {"Cindrel", {"respins", "full-columns"}},
      {"Pellirac", {"free-spins"}},
      {"Ivrelline", {"respins", "grand"}},
      {"Wembric", {"full-board", "mirror"}},
      {"Travessin", {"more-free-spins", "multipliers"}},
  };
  for (const auto& [name, answers] : games) {
    SlotTable table(name);
    auto& casino = *table.casino;
    for (const char* answer : answers)
      for (float after = 0.4f; after < 45; after *= 1.5f) {
        SCOPED_TRACE(std::string(name) + "/" + answer + " left after " + std::to_string(after));
        casino.games->Force(casino.game, answer);
        table.game->Play(1);
        table.world.Run(after, 0.05f);
        table.Leave();
        std::string left;
        try {
          Json state = casino.games->Recover(casino.game, casino.player);
          casino.games->Finish(casino.game, casino.player);
          if (state["output"]["fs_left"].Int() > 0) left = state.Write();
        } catch (const standin::Refusal&) {  // it was over
        }
        table.Open();
        if (!left.empty()) table.game->Recover(left);
        ASSERT_TRUE(table.Rest());
        EXPECT_FALSE(table.view->IsInSeries());
        ASSERT_TRUE(table.Round()) << table.road;
      }
  }
}
