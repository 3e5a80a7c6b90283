#include "support/SlotTable.h"

// A player may leave in the middle of whatever plays. Who comes back goes on with the free spins that are left, and
// plays. WIN then holds no more than was paid.
TEST_P(FeatureLeaving, LeadsBackIntoTheGame) {
  auto [name, answer, seconds] = GetParam();
  SlotTable table(name);
  auto& casino = *table.casino;
  for (float after = 0.4f; after < seconds; after += seconds / 9) {
    SCOPED_TRACE("left after " + std::to_string(after));
    casino.games->Force(casino.game, answer);
    const auto money = casino.player.balance - 100;  // once the bet is paid
    table.game->Play(1);
    table.world.Run(after, 0.05f);
    table.Leave();
    Json left;
    try {
      Json state = casino.games->Recover(casino.game, casino.player);
      casino.games->Finish(casino.game, casino.player);
      if (state["output"]["fs_left"].Int() > 0) left = state;
    } catch (const standin::Refusal&) {  // it was over
    }
    table.Open();
    if (!left.IsNull()) table.game->Recover(left);
    ASSERT_TRUE(table.Rest());
    EXPECT_FALSE(table.view->IsFreeSpins());
    if (!left.IsNull()) EXPECT_LE(table.game->DataStorage().Win() * 100, Decimal(casino.player.balance - money));
    ASSERT_TRUE(table.Round()) << table.road;
  }
}

std::string NameOfFeature(const testing::TestParamInfo<Feature>& info) {
  return info.param.game + engine::Replace("_" + std::string(info.param.answer), "-", "_");
}

// Several suites, since each runs beside the others.
INSTANTIATE_TEST_SUITE_P(Falling, FeatureLeaving,
                         testing::Values(Feature{"Lunvarro", "picks", 16}, Feature{"Lunvarro", "multipliers", 12},
                                         Feature{"Galvessin", "free-spins", 16},
                                         Feature{"Galvessin", "many-multipliers", 12},
                                         Feature{"Orlavin", "chest-spins", 16}, Feature{"Gorvessa", "free-spins", 16},
                                         Feature{"Dunmarrow", "sisters", 14}, Feature{"Dunmarrow", "free-spins", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Prizes, FeatureLeaving,
                         testing::Values(Feature{"Korvathel", "free-spins", 24}, Feature{"Rastivel", "jars", 48},
                                         Feature{"Ulvarest", "lamps", 26}, Feature{"Ulvarest", "free-spins", 16},
                                         Feature{"Xandrel", "fg0", 30}, Feature{"Xandrel", "fg3", 24},
                                         Feature{"Xandrel", "free-spins", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Wheels, FeatureLeaving,
                         testing::Values(Feature{"Quarvel", "pictures", 14}, Feature{"Quarvel", "ladder", 16},
                                         Feature{"Quarvel", "rings-multiplied", 14},
                                         Feature{"Quarvel", "free-spins", 16}, Feature{"Kelvaro", "wheel", 16},
                                         Feature{"Brastow", "free-spins", 16}, Feature{"Estravoy", "free-spins", 16},
                                         Feature{"Travessin", "more-free-spins", 20},
                                         Feature{"Travessin", "multipliers", 14}, Feature{"Yorvalin", "all-stars", 16},
                                         Feature{"Istrelle", "lilies", 16}, Feature{"Istrelle", "free-spins", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Holds, FeatureLeaving,
                         testing::Values(Feature{"Vessomar", "respins", 24}, Feature{"Vessomar", "free-spins", 16},
                                         Feature{"Cindrel", "respins", 24}, Feature{"Cindrel", "full-columns", 16},
                                         Feature{"Pellirac", "free-spins", 16}, Feature{"Ivrelline", "respins", 24},
                                         Feature{"Ivrelline", "grand", 24}, Feature{"Wembric", "full-board", 30},
                                         Feature{"Wembric", "mirror", 20}),
                         NameOfFeature);
