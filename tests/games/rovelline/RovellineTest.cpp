#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Rovelline, EverySlot, testing::Values("Rovelline"));
INSTANTIATE_TEST_SUITE_P(Rovelline, FeatureLeaving, testing::Values(Feature{"Rovelline", "rockets", 9}, Feature{"Rovelline", "stays", 30}, Feature{"Rovelline", "gathers", 34}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Rovelline, FeatureAnswers,
                         testing::Values(Answers{"Rovelline", {{"lose", "Stop Reset "}, {"rockets", "Stop ShowWinLines ShowResult Reset "}, {"wheel-money", "Anticipate Stop PlayBonusGame Reset "}, {"stays", "Anticipate Stop PlayBonusGame Reset "}, {"gathers", "Anticipate Stop PlayBonusGame Reset "}}}));
