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
