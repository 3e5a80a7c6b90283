#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Varnoss, EverySlot, testing::Values("Varnoss"));
INSTANTIATE_TEST_SUITE_P(Varnoss, FeatureLeaving,
                         testing::Values(Feature{"Varnoss", "expand", 14}, Feature{"Varnoss", "free-spins", 14}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Varnoss, FeatureAnswers,
                         testing::Values(Answers{
                             "Varnoss",
                             {{"lose", "Stop Reset "},
                              {"expand", "Stop ShowWinLines ShowResult Reset "},
                              {"money", "Stop Reset "},
                              {"free-spins", "Stop PlayBonusGame Reset "},
                              {"more-spins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// Money and what multiplies it count as they show; the lines make a big win of it, and count with its feast.
TEST(Varnoss, CountsItsWindowsAndLinesOnce) {
  SlotTable table("Varnoss");
  std::vector<double> wins;
  table.view->DataStorage()->WinChanged.Subscribe(table.view, [&](Decimal win) {
    if (win > 0 && (wins.empty() || wins.back() != win.ToDouble())) wins.push_back(win.ToDouble());
  });
  table.casino->games->Force("varnoss", "times");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(wins, (std::vector<double>{5, 25, 55.25}));
}
