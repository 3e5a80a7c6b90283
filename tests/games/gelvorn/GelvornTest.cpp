#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Gelvorn, EverySlot, testing::Values("Gelvorn"));
INSTANTIATE_TEST_SUITE_P(Gelvorn, FeatureLeaving,
                         testing::Values(Feature{"Gelvorn", "free-spins", 20}, Feature{"Gelvorn", "gold", 8}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Gelvorn, FeatureAnswers,
                         testing::Values(Answers{"Gelvorn",
                                                 {{"lose", "Stop Reset "},
                                                  {"covers", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"gold", "Stop ShowWinLines ShowResult Reset "},
                                                  {"times", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
