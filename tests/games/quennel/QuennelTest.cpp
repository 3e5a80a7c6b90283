#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Quennel, EverySlot, testing::Values("Quennel"));
INSTANTIATE_TEST_SUITE_P(Quennel, FeatureLeaving,
                         testing::Values(Feature{"Quennel", "slip", 8}, Feature{"Quennel", "coins", 20},
                                         Feature{"Quennel", "free-spins", 14}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Quennel, FeatureAnswers,
                         testing::Values(Answers{
                             "Quennel",
                             {{"lose", "Stop Reset "},
                              {"doors", "Stop ShowWinLines ShowResult Reset "},
                              {"slip", "Stop Reset "},
                              {"coins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"free-spins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// Lines first, then what is behind each door, one after the other.
TEST(Quennel, CountsDoorByDoor) {
  SlotTable table("Quennel");
  std::vector<double> wins;
  table.view->DataStorage()->WinChanged.Subscribe(table.view, [&](Decimal win) {
    if (win > 0 && (wins.empty() || wins.back() != win.ToDouble())) wins.push_back(win.ToDouble());
  });
  table.casino->games->Force("quennel", "doors");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(wins, (std::vector<double>{2.35, 3.85, 6.85}));
}
