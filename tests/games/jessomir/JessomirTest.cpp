#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Jessomir, EverySlot, testing::Values("Jessomir"));
INSTANTIATE_TEST_SUITE_P(Jessomir, FeatureLeaving,
                         testing::Values(Feature{"Jessomir", "two-tridents", 8}, Feature{"Jessomir", "free-spins", 12}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Jessomir, FeatureAnswers,
                         testing::Values(Answers{"Jessomir",
                                                 {{"lose", "Stop Reset "},
                                                  {"two-tridents", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));

// Each trident draws its own row before the lines count; what none of them reaches pays nothing.
TEST(Jessomir, DrawsOnlyTheRowsOfItsTridents) {
  SlotTable table("Jessomir");
  std::vector<double> wins;
  table.view->DataStorage()->WinChanged.Subscribe(table.view, [&](Decimal win) {
    if (win > 0 && (wins.empty() || wins.back() != win.ToDouble())) wins.push_back(win.ToDouble());
  });
  table.casino->games->Force("jessomir", "two-tridents");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(wins, (std::vector<double>{1, 11, 11.4, 14.2}));
}
