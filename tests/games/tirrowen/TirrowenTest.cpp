#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Tirrowen, EverySlot, testing::Values("Tirrowen"));
INSTANTIATE_TEST_SUITE_P(Tirrowen, FeatureLeaving,
                         testing::Values(Feature{"Tirrowen", "all-four", 50}, Feature{"Tirrowen", "free-spins", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Tirrowen, FeatureAnswers,
                         testing::Values(Answers{"Tirrowen",
                                                 {{"lose", "Anticipate Stop Reset "},
                                                  {"wilds", "Stop ShowWinLines ShowResult Reset "},
                                                  {"all-four", "Stop ShowWinLines ShowResult Reset "},
                                                  {"money", "Stop Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
