#include "core/Analytic.h"
#include "slots/kit/prizes/ReelPlates.h"
#include "slots/view/SlotGameSecretsAnalytic.h"
#include "support/Witness.h"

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

// However quickly he taps, each tap on a horn or the crowd counts.
TEST(Scarvell, HearsEachTapOnItsHornsAndItsCrowd) {
  SlotTable table("Scarvell");
  std::string counted;
  core::Analytic::Sent.Subscribe(&table.world, [&](const core::AnalyticEvent& event) {
    if (event.name == "mq_secrets_activates") counted += event.DataJson()["count"].Write() + " ";
  });
  for (const char* thing : {"Features/HornLeft", "Features/CrowdRight"})
    for (int tap = 0; tap < 5; ++tap) table.Tap(table.game->Host()->Child(thing), 0.06f);
  table.view->Get<SlotGameSecretsAnalytic>()->SendAllSecretsAnalyticEvent();
  EXPECT_EQ(counted, "5 5 ");
}

// Amounts may come with separators, and who comes back into free spins finds the prizes that hung there.
TEST(Scarvell, ReadsWhatHangsOverItsGates) {
  SlotTable table("Scarvell");
  const auto& seen = Witness::Of(
      table, Changed("scarvell/gate", 1250,
                     R"({"topprizes": ["2.00", "0.50", "1,250.00", "0.50", "Mini"], "sum_credits": "1250.00"})"));
  EXPECT_TRUE(seen.texts.contains("1\u202F250")) << testing::PrintToString(seen.texts);
  EXPECT_TRUE(seen.Won(1250));
  table.Leave();
  table.Open();
  table.game->Recover(*Json::Parse(
      R"({"betAmount": 1, "output": {"game_mode": "FG", "window": [1,2,3,4,5,6,7,8,9,1,2,3,4,5,6], "line_wins": [], "cumul_win": 0, "fs_left": 5, "topprizes": ["1.11", "Minor", "2.22", "3.33", "4.44"]}})"));
  EXPECT_EQ(table.view->GetBelow<ReelPlates>()->PrizeOn(0), "1.11");  // until the next spin's result is there
  EXPECT_EQ(table.view->GetBelow<ReelPlates>()->PrizeOn(1), "MINOR");
}
