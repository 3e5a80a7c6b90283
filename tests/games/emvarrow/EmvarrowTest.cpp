#include "engine/ui/CanvasGroup.h"
#include "slots/symbols/MaskAndFrame.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Emvarrow, EverySlot, testing::Values("Emvarrow"));
INSTANTIATE_TEST_SUITE_P(Emvarrow, FeatureLeaving,
                         testing::Values(Feature{"Emvarrow", "phoenix", 14}, Feature{"Emvarrow", "free-spins", 20}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Emvarrow, FeatureAnswers,
                         testing::Values(Answers{"Emvarrow",
                                                 {{"hot-zone", "Stop ShowWinLines ShowResult Reset "},
                                                  {"phoenix", "Stop ShowWinLines ShowResult Reset "},
                                                  {"all-fire", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));

// A round that fails while the second reels turn takes them along: they don't cover the window of the next one.
TEST(Emvarrow, TakesItsSecondReelsAlong) {
  for (int turning : {5, 0}) {  // reels that do when it fails
    SlotTable table("Emvarrow");
    auto* zone = table.view->Host()->Child("Reels/Zone");
    table.casino->games->Force("emvarrow", "hot-zone");
    table.game->Play(1);
    for (int i = 0; i < 2000 && !(zone->Get<CanvasGroup>()->GetAlpha() > 0.9f &&
                                  table.view->ReelsSpinner()->SpinningReels() <= turning);
         ++i)
      table.world.Step(0.02f);
    table.game->EndRound();
    ASSERT_TRUE(table.Rest());
    table.world.Run(3, 0.05f);
    EXPECT_EQ(zone->Get<CanvasGroup>()->GetAlpha(), 0) << turning;
    EXPECT_EQ(zone->Get<IReelsSpinner>()->SpinningReels(), 0) << turning;
  }
}

// Lines that only the phoenix has shown come round again until the next spin, though the spin itself has won none.
TEST(Emvarrow, KeepsTellingWhatItHasMultiplied) {
  SlotTable table("Emvarrow");
  table.casino->games->Force("emvarrow", "phoenix");
  ASSERT_TRUE(table.Round()) << table.road;
  table.world.Run(2, 0.05f);
  EXPECT_TRUE(std::ranges::any_of(table.view->GetAllBelow<MaskAndFrame>(),
                                  [](MaskAndFrame* one) { return one->Get<CanvasGroup>()->GetAlpha() > 0; }));
}
