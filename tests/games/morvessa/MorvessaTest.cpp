#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Morvessa, EverySlot, testing::Values("Morvessa"));
INSTANTIATE_TEST_SUITE_P(Morvessa, FeatureLeaving, testing::Values(Feature{"Morvessa", "respins", 22}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Morvessa, FeatureAnswers,
                         testing::Values(Answers{"Morvessa",
                                                 {{"lose", "Stop Reset "},
                                                  {"flame", "Stop ShowWinLines ShowResult Reset "},
                                                  {"four-fires", "Stop ShowWinLines ShowResult Reset "},
                                                  {"growing", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"respins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"grand", "Anticipate Stop PlayBonusGame Reset "}}}));
