#include "core/Analytic.h"
#include "engine/device/Tilt.h"
#include "slots/kit/prizes/Meter.h"
#include "slots/popups/BigWinPopup.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Quillorn, EverySlot, testing::Values("Quillorn"));
INSTANTIATE_TEST_SUITE_P(Quillorn, FeatureLeaving,
                         testing::Values(Feature{"Quillorn", "respins", 30}, Feature{"Quillorn", "trough", 12}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Quillorn, FeatureAnswers,
                         testing::Values(Answers{
                             "Quillorn",
                             {{"lose", "Stop Reset "},
                              {"trough", "Stop PlayBonusGame Reset "},
                              {"lines-and-respins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"grand", "Stop PlayBonusGame Reset "}}}));

TEST(Quillorn, WhoeverComesNextFindsTheTroughEmpty) {
  SlotTable table("Quillorn");
  table.casino->games->Force("quillorn", "trough");
  ASSERT_TRUE(table.Round());
  EXPECT_GT(table.game->GetBelow<Meter>()->Count(), 0);
  table.Leave();
  table.Open();
  EXPECT_EQ(table.game->GetBelow<Meter>()->Count(), 0);
}

// Respins take long: what the trough pays after them is celebrated by itself.
TEST(Quillorn, CelebratesItsLinesBeforeRespins) {
  SlotTable table("Quillorn");
  table.casino->change = [](Json& output) {
    output.At("line_wins").Items()[0].Set("win", "19.80");
    output.Set("cumul_win", "26.80");
  };
  std::vector<Decimal> feasts;
  table.view->GetBelow<BigWinPopup>(Inactive::Include)->Fades.Subscribe(&table.world, [&] {
    feasts.push_back(table.view->DataStorage()->Win());
  });
  table.casino->games->Force("quillorn", "lines-and-respins");
  ASSERT_TRUE(table.Round()) << table.road;
  ASSERT_EQ(feasts.size(), 1u);
  EXPECT_EQ(feasts[0], 20);
}

// A phone that lies still tells nothing. One that is tilted to and fro lets the mandarin bump into its tub.
TEST(Quillorn, TellsHowOftenTheMandarinBumps) {
  std::vector<long long> told;
  SlotTable table("Quillorn");
  Analytic::Sent.Subscribe(&table.world, [&](const AnalyticEvent& event) {
    if (event.name == "mq_secrets_activates") told.push_back(event.DataJson()["count"].Int());
  });
  std::optional<Tilt::Push>& held = Tilt::Shared().held;
  held = Tilt::Push{};
  table.world.Run(2, 0.02f);
  table.Leave();
  EXPECT_TRUE(told.empty());
  table.Open();
  for (float side : {1.0f, -1.0f, 1.0f}) {
    held = Tilt::Push{.x = side};
    table.world.Run(3, 0.02f);
  }
  table.Leave();
  held.reset();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_GE(told[0], 3);
  EXPECT_LE(told[0], 15);  // what leans on the wood doesn't bump into it
}
