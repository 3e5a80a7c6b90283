#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Ulmaris, EverySlot, testing::Values("Ulmaris"));
INSTANTIATE_TEST_SUITE_P(Ulmaris, FeatureLeaving,
                         testing::Values(Feature{"Ulmaris", "free-spins", 18}, Feature{"Ulmaris", "awake", 6}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Ulmaris, FeatureAnswers,
                         testing::Values(Answers{"Ulmaris",
                                                 {{"lose", "Anticipate ReturnToStopAnimation Stop Reset "},
                                                  {"awake", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"more-free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
