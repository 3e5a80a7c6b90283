#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Eskavel, EverySlot, testing::Values("Eskavel"));
INSTANTIATE_TEST_SUITE_P(Eskavel, FeatureLeaving,
                         testing::Values(Feature{"Eskavel", "respins", 40}, Feature{"Eskavel", "free-spins", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Eskavel, FeatureAnswers,
                         testing::Values(Answers{"Eskavel",
                                                 {{"lose", "Stop Reset "},
                                                  {"lines", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "},
                                                  {"better-frame", "Stop PlayBonusGame Reset "}}}));
