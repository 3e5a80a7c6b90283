#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Zelporin, EverySlot, testing::Values("Zelporin"));
INSTANTIATE_TEST_SUITE_P(Zelporin, FeatureLeaving,
                         testing::Values(Feature{"Zelporin", "free-spins", 14}, Feature{"Zelporin", "between", 5}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Zelporin, FeatureAnswers,
                         testing::Values(Answers{"Zelporin",
                                                 {{"lose", "Stop Reset "},
                                                  {"between", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
