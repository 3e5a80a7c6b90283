#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Jorvath, EverySlot, testing::Values("Jorvath"));
INSTANTIATE_TEST_SUITE_P(Jorvath, FeatureLeaving,
                         testing::Values(Feature{"Jorvath", "power", 8}, Feature{"Jorvath", "respins", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Jorvath, FeatureAnswers,
                         testing::Values(Answers{"Jorvath",
                                                 {{"lose", "Stop Reset "},
                                                  {"power", "Stop Reset "},
                                                  {"respins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"grand", "Anticipate Stop PlayBonusGame Reset "}}}));
