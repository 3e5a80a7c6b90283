#include "games/morrintal/Morrintal.h"

#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Morrintal, EveryInstant, testing::Values("Morrintal"));

// The casino counts cards from 1, also where it takes some off the table.
TEST(Morrintal, ClosesTheCardsThatTheCasinoNames) {
  InstantTable table("Morrintal");
  FakePlayer player;
  FakeRemoteConfig* remote = FakeRemoteConfig::Build();
  table.world.Step(0.05f);
  player.ModelUpdated.Raise();
  remote->Send({{"cards_enabled",
                 R"({"disabled_by_bet": [{"bet": )" + table.panel->Bet().Text() + R"(, "disabled_ids": [2, 4]}]})"}});
  table.Open();
  std::vector<int> inputs;
  for (auto* card : table.game->GetAllBelow<games::morrintal::MorrintalSymbolContainer>())
    inputs.push_back(card->Input());
  std::ranges::sort(inputs);
  EXPECT_EQ(inputs, (std::vector{1, 3, 5, 6}));
}
