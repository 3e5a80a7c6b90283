#include "support/EveryGame.h"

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
