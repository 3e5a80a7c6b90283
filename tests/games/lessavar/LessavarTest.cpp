#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Lessavar, EverySlot, testing::Values("Lessavar"));
INSTANTIATE_TEST_SUITE_P(Lessavar, FeatureLeaving, testing::Values(Feature{"Lessavar", "respins", 60}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Lessavar, FeatureAnswers,
                         testing::Values(Answers{"Lessavar",
                                                 {{"lose", "Stop Reset "},
                                                  {"respins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"wheel", "Anticipate Stop PlayBonusGame Reset "}}}));
