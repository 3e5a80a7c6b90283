#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Ilvarin, EverySlot, testing::Values("Ilvarin"));
INSTANTIATE_TEST_SUITE_P(Ilvarin, FeatureLeaving,
                         testing::Values(Feature{"Ilvarin", "free-spins", 30}, Feature{"Ilvarin", "two-copies", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Ilvarin, FeatureAnswers,
                         testing::Values(Answers{
                             "Ilvarin",
                             {{"lose", "Stop Reset "},
                              {"copy", "Stop ShowWinLines ShowResult Reset "},
                              {"two-copies", "Stop ShowWinLines ShowResult Reset "},
                              {"money", "Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"free-spins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
