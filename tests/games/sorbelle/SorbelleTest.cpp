#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Sorbelle, EverySlot, testing::Values("Sorbelle"));
INSTANTIATE_TEST_SUITE_P(Sorbelle, FeatureLeaving,
                         testing::Values(Feature{"Sorbelle", "money", 16}, Feature{"Sorbelle", "free-spins", 40}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Sorbelle, FeatureAnswers,
                         testing::Values(Answers{"Sorbelle",
                                                 {{"lose", "Stop Reset "},
                                                  {"money", "Stop Reset "},
                                                  {"jackpot", "Stop Reset "},
                                                  {"wild", "Stop ShowWinLines ShowResult Reset "},
                                                  {"rocket", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Stop PlayBonusGame Reset "}}}));
