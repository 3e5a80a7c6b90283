#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Rosvarin, EverySlot, testing::Values("Rosvarin"));
INSTANTIATE_TEST_SUITE_P(Rosvarin, FeatureLeaving,
                         testing::Values(Feature{"Rosvarin", "chance", 18}, Feature{"Rosvarin", "free-spins", 60}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Rosvarin, FeatureAnswers,
                         testing::Values(Answers{
                             "Rosvarin",
                             {{"lose", "Stop Reset "},
                              {"walk", "Anticipate Stop Reset "},
                              {"chance", "Anticipate Stop Reset "},
                              {"group", "Anticipate Stop Reset "},
                              {"all", "Anticipate Stop ShowWinLines ShowResult Reset "},
                              {"free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
