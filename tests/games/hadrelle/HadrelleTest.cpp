#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Hadrelle, EverySlot, testing::Values("Hadrelle"));
INSTANTIATE_TEST_SUITE_P(Hadrelle, FeatureLeaving,
                         testing::Values(Feature{"Hadrelle", "respins", 24}, Feature{"Hadrelle", "giant-respins", 50}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Hadrelle, FeatureAnswers,
                         testing::Values(Answers{"Hadrelle", {{"towers", "Stop ShowWinLines ShowResult Reset "}}}));

// What the board holds is paid, and a full one pays its grand prize.
TEST(Hadrelle, RespinsPayWhatTheyHold) {
  SlotTable table("Hadrelle");
  for (auto [answer, win] : {std::pair("respins", 22.3), {"grand", 1128.1}, {"free-spins", 108.4}}) {
    table.casino->games->Force("hadrelle", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
  }
}

// In free spins the board has a giant as well: it is worth its amount once, and what is paid is what was promised.
TEST(Hadrelle, AGiantIsOnePrizeOnTheBoard) {
  SlotTable table("Hadrelle");
  std::set<Decimal> wins;
  table.casino->games->Force("hadrelle", "giant-respins");
  table.game->Play(1);
  size_t most = 0;
  for (int i = 0; i < 40'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
    table.world.Step(0.05f);
    wins.insert(table.game->DataStorage().Win());
    size_t shown = 0;
    for (int cell : {1, 2, 3, 6, 8, 11, 12, 13})
      shown +=
          table.view->Host()->Child("Reels/Board/Reel_" + std::to_string(cell))->Get<CanvasGroup>()->GetAlpha() == 0;
    most = std::max(most, shown);
  }
  EXPECT_EQ(most, 8u);
  EXPECT_TRUE(wins.contains(Decimal(13.4)));
  EXPECT_EQ(*wins.rbegin(), Decimal(163.5));
}

// Another casino lets the giant's cells turn one by one, and sugar lands in one of them.
TEST(Hadrelle, SugarInOneCellOfTheGiantIsSeenAndPaid) {
  SlotTable table("Hadrelle");
  table.casino->games->Force("hadrelle", "giant-respins");
  table.casino->change = [](Json& output) {
    if (output["respins"].IsNull()) return;
    std::vector<int> window = {11, 3, 3, 3, 11, 11, 3, 3, 3, 11, 11, 3, 3, 3, 11};
    std::vector<std::string> beside = {"1", "", "", "", "1", "1", "", "", "", "1", "1", "", "", "", "1"};
    output.Set("window", window).Set("windowmisc", beside).Set("cumul_win", "8.00");
    window[8] = 11, beside[8] = "2";
    Json respin = Json::Object({{"window", window},
                                {"windowmisc", beside},
                                {"new_prize_symbols", std::vector{8}},
                                {"non_prize_symbols", std::vector{1, 2, 3, 6, 7, 8, 11, 12, 13}},
                                {"respins_left", 0}});
    Json respins = Json::List();
    respins.Add(respin);
    output.Set("respins", Json::Object({{"respin_total_win", "8.00"}, {"respins", respins}, {"grand", "0.00"}}));
  };
  table.game->Play(1);
  std::set<Decimal> wins;
  for (int i = 0; i < 10'000 && !wins.contains(8); ++i) {
    table.world.Step(0.05f);
    wins.insert(table.game->DataStorage().Win());
  }
  EXPECT_TRUE(wins.contains(8));
  EXPECT_TRUE(wins.contains(3) && wins.contains(5) && !wins.contains(4));  // what landed pays its 2 at once
}
