#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Tovarrin, EverySlot, testing::Values("Tovarrin"));
INSTANTIATE_TEST_SUITE_P(Tovarrin, FeatureLeaving,
                         testing::Values(Feature{"Tovarrin", "respins", 30}, Feature{"Tovarrin", "grand", 75}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Tovarrin, FeatureAnswers,
                         testing::Values(Answers{"Tovarrin",
                                                 {{"lose", "Anticipate Stop Reset "},
                                                  {"moths", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"empty-lamp", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"grand", "Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
