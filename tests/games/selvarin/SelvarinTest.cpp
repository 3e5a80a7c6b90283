#include "slots/kit/cells/Standing.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Selvarin, EverySlot, testing::Values("Selvarin"));
INSTANTIATE_TEST_SUITE_P(Selvarin, FeatureLeaving,
                         testing::Values(Feature{"Selvarin", "respins", 50}, Feature{"Selvarin", "super-respins", 40},
                                         Feature{"Selvarin", "jackpot", 24}, Feature{"Selvarin", "free-respins", 60},
                                         Feature{"Selvarin", "super-free-spins", 40}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Selvarin, FeatureAnswers,
                         testing::Values(Answers{
                             "Selvarin",
                             {{"lose", "Stop Reset "},
                              {"respins", "Anticipate Stop PlayBonusGame Reset "},
                              {"super-respins", "Anticipate Stop PlayBonusGame Reset "},
                              {"grand", "Anticipate Stop PlayBonusGame Reset "},
                              {"jackpot", "Anticipate Stop PlayBonusGame Reset "},
                              {"super-jackpot", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"more", "Anticipate Stop PlayBonusGame Reset "},
                              {"free-respins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"super-free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// In super free spins the mother stands over the fourth reel while it turns, and also for who comes back into them.
TEST(Selvarin, HerReelIsNeverWithoutHer) {
  SlotTable table("Selvarin");
  auto* stays = table.view->GetBelow<Standing>();
  auto isThere = [&] { return stays->All().size() == 1 && stays->All()[0].place == Standing::Place{3}; };
  table.casino->games->Force("selvarin", "super-free-spins");
  table.game->Play(1);
  for (int i = 0; i < 2'000 && !isThere(); ++i) table.world.Step(0.05f);
  ASSERT_TRUE(isThere());
  EXPECT_EQ(table.view->ReelsSpinner()->State(), ReelState::Spin);
  table.Leave();
  EXPECT_FALSE(isThere());
  std::string left = table.casino->games->Recover("selvarin", table.casino->player).Write();
  table.casino->games->Finish("selvarin", table.casino->player);
  table.Open();
  table.game->Recover(left);
  table.world.Step(0.05f);
  EXPECT_TRUE(isThere());
  ASSERT_TRUE(table.Rest());
  EXPECT_FALSE(isThere());
}
