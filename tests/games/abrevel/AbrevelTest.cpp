#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Abrevel, EverySlot, testing::Values("Abrevel"));
INSTANTIATE_TEST_SUITE_P(Abrevel, FeatureLeaving,
                         testing::Values(Feature{"Abrevel", "respins", 30}, Feature{"Abrevel", "grand", 70}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Abrevel, FeatureAnswers,
                         testing::Values(Answers{
                             "Abrevel",
                             {{"lose", "Stop Reset "},
                              {"respins", "Anticipate Stop PlayBonusGame Reset "},
                              {"golden", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"grand", "Anticipate Stop PlayBonusGame Reset "},
                              {"red", "Anticipate Stop PlayBonusGame Reset "}}}));

// The casino says what each train pays, also a jackpot: its colour changes nothing about that.
TEST(Abrevel, CountsAJackpotWithEachRespin) {
  SlotTable table("Abrevel");
  table.casino->games->Force("abrevel", "golden");
  const Witness& seen = Witness::OfNext(table);
  EXPECT_TRUE(seen.Reads("14.30"));  // what a respin pays
  EXPECT_TRUE(seen.Won(Decimal(14.8))) << testing::PrintToString(seen.wins);
}
