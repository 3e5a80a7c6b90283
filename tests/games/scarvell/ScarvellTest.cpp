#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Scarvell, EverySlot, testing::Values("Scarvell"));
INSTANTIATE_TEST_SUITE_P(Scarvell, FeatureLeaving,
                         testing::Values(Feature{"Scarvell", "wave", 14}, Feature{"Scarvell", "free-spins", 14}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Scarvell, FeatureAnswers,
                         testing::Values(Answers{"Scarvell",
                                                 {{"lose", "Stop Reset "},
                                                  {"gate", "Anticipate Stop Reset "},
                                                  {"wave", "Anticipate Stop Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));

// Its price is no bet: plates, jackpots and big wins go by the bet that was played.
TEST(Scarvell, GoesByThePlayersBetInABonusThatWasBought) {
  SlotTable table("Scarvell");
  table.view->SetInput(2);
  table.game->Play(50);
  for (int i = 0; i < 400 && table.view->DataStorage()->FsAmount() < 1; ++i) table.world.Step(0.05f);
  EXPECT_EQ(table.view->PlayedBet(), 1);
  ASSERT_TRUE(table.Rest());
}
