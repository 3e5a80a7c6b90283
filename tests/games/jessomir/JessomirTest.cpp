#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Jessomir, EverySlot, testing::Values("Jessomir"));
INSTANTIATE_TEST_SUITE_P(Jessomir, FeatureLeaving,
                         testing::Values(Feature{"Jessomir", "two-tridents", 8}, Feature{"Jessomir", "free-spins", 12}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Jessomir, FeatureAnswers,
                         testing::Values(Answers{"Jessomir",
                                                 {{"lose", "Stop Reset "},
                                                  {"two-tridents", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
