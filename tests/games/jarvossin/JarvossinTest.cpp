#include "core/Analytic.h"
#include "engine/ui/CanvasGroup.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Jarvossin, EverySlot, testing::Values("Jarvossin"));
INSTANTIATE_TEST_SUITE_P(Jarvossin, FeatureLeaving,
                         testing::Values(Feature{"Jarvossin", "respins", 30}, Feature{"Jarvossin", "free-spins", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Jarvossin, FeatureAnswers,
                         testing::Values(Answers{"Jarvossin",
                                                 {{"lose", "Stop Reset "},
                                                  {"two-balloons", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "},
                                                  {"clouds", "Stop PlayBonusGame Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Jarvossin, ToldByAnswers,
    testing::Values(Told{
        "Jarvossin",
        "SheepOfTheSpinBefore",
        R"([{"game_mode": "FG", "window": [10,1,2,3,10, 4,1,6,7,8, 10,2,3,4,5], "special": {"symb": 10, "deg": 3, "fs_triggered": 1}, "fs_left": 1}, {"game_mode": "FG", "window": [2,3,4,5,6, 7,8,1,2,3, 4,5,6,7,8]}])",
        {.shows = {{7, 21}}}}),
    NameOfTold);

// One respin may bring so many burners that two rows open: each in its turn, and all are shut again in the next round.
TEST(Jarvossin, OpensEachRowWhoseBurnersAreThere) {
  SlotTable table("Jarvossin");
  for (int round = 0; round < 2; ++round) {
    table.casino->games->Force("jarvossin", "clouds");
    std::string opened, shut;
    table.game->Play(1);
    for (int i = 0; i < 4'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
      table.world.Step(0.05f);
      for (std::string row : {"Row1 ", "Row2 ", "Row3 "}) {
        bool isShut = table.view->Host()->Child("Reels/Board/" + row.substr(0, 4))->Get<CanvasGroup>()->GetAlpha() > 0;
        std::string& seen = isShut ? shut : opened;
        if (seen.find(row) == seen.npos && (isShut || shut.find(row) != shut.npos)) seen += row;
      }
    }
    EXPECT_EQ(shut, "Row1 Row2 Row3 ");
    EXPECT_EQ(opened, "Row1 Row2 Row3 ");
  }
}

TEST(Jarvossin, TellsHowOftenTheBalloonGotFire) {
  std::string told;
  SlotTable table("Jarvossin");
  Analytic::Sent.Subscribe(&table.world, [&](const AnalyticEvent& event) {
    if (event.name == "mq_secrets_activates")
      told += event.DataJson()["secret_name"].Text() + event.DataJson()["count"].Text() + " ";
  });
  for (int i = 0; i < 3; ++i) table.Tap(table.view->Host()->Child("Balloon/Body"));
  table.world.Run(1, 0.05f);
  table.Leave();
  table.Open();
  table.Leave();
  EXPECT_EQ(told, "balloon3 ");
}
