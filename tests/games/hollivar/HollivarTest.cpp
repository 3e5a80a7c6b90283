#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Hollivar, EverySlot, testing::Values("Hollivar"));
INSTANTIATE_TEST_SUITE_P(Hollivar, FeatureLeaving,
                         testing::Values(Feature{"Hollivar", "free-spins", 18},
                                         Feature{"Hollivar", "super-free-spins", 18}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Hollivar, FeatureAnswers,
                         testing::Values(Answers{"Hollivar",
                                                 {{"lose", "Stop Reset "},
                                                  {"heat", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"super-free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
