#include "support/ComeBack.h"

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
    const Json left = LeaveAndComeBack(table);
    ASSERT_TRUE(table.Rest());
    EXPECT_FALSE(table.view->IsFreeSpins());
    if (!left.IsNull()) EXPECT_LE(table.game->DataStorage().Win() * 100, Decimal(casino.player.balance - money));
    ASSERT_TRUE(table.Round()) << table.road;
  }
}

std::string NameOfFeature(const testing::TestParamInfo<Feature>& info) {
  return info.param.game + engine::Replace("_" + std::string(info.param.answer), "-", "_");
}
