#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Fellorin, EverySlot, testing::Values("Fellorin"));
INSTANTIATE_TEST_SUITE_P(Fellorin, FeatureLeaving,
                         testing::Values(Feature{"Fellorin", "wilds", 16}, Feature{"Fellorin", "money-acorns", 18}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Fellorin, FeatureAnswers,
                         testing::Values(Answers{"Fellorin",
                                                 {{"lose", "Anticipate Stop Reset "},
                                                  {"credits", "Anticipate Stop Reset "},
                                                  {"wilds", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"money-acorns", "Anticipate Stop PlayBonusGame Reset "}}}));
