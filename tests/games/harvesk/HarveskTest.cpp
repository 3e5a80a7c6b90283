#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Harvesk, EverySlot, testing::Values("Harvesk"));
INSTANTIATE_TEST_SUITE_P(Harvesk, FeatureLeaving,
                         testing::Values(Feature{"Harvesk", "wheel", 16}, Feature{"Harvesk", "respins", 40},
                                         Feature{"Harvesk", "free-spins", 50}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Harvesk, FeatureAnswers,
                         testing::Values(Answers{
                             "Harvesk",
                             {{"lose", "Stop Reset "},
                              {"wheel", "Stop PlayBonusGame Reset "},
                              {"free-spins", "Stop PlayBonusGame Reset "},
                              {"respins", "Anticipate Stop PlayBonusGame Reset "},
                              {"multiplier", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
