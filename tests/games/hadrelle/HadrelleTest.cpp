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
