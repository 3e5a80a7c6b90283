#include "slots/reels/FlexReelsSpinner.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Hennovar, EverySlot, testing::Values("Hennovar"));
INSTANTIATE_TEST_SUITE_P(Hennovar, FeatureLeaving,
                         testing::Values(Feature{"Hennovar", "respins", 30}, Feature{"Hennovar", "wilds", 8}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Hennovar, FeatureAnswers,
                         testing::Values(Answers{"Hennovar", {{"wilds", "Stop ShowWinLines ShowResult Reset "}}}));

// The cabinet turns on while all reels stand, also when the player is in a hurry or the casino refuses; and a hat in it
// multiplies what the cards are worth.
TEST(Hennovar, TheCabinetOpensLast) {
  SlotTable table("Hennovar");
  auto& spinner = dynamic_cast<FlexReelsSpinner&>(*table.view->ReelsSpinner());
  for (bool isHasty : {false, true}) {
    table.casino->games->Force("hennovar", "respins");
    table.game->Play(1);
    table.world.Run(0.6f, 0.05f);
    if (isHasty) table.game->Stop();
    for (int i = 0; i < 400 && spinner.TurningReels(); ++i) table.world.Step(0.02f);
    EXPECT_NE(spinner.Giant()->State(), ReelState::Stop);
    ASSERT_TRUE(table.Rest()) << table.road;
    EXPECT_EQ(spinner.Giant()->State(), ReelState::Stop);
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(31));
  }
  table.casino->refuses = true;
  table.game->Play(1);
  table.Refuse();
  ASSERT_TRUE(table.Rest());
  table.world.Run(1, 0.05f);
  EXPECT_EQ(spinner.Giant()->State(), ReelState::Stop);
}
