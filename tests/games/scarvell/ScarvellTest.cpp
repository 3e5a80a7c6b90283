#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Scarvell, EverySlot, testing::Values("Scarvell"));
INSTANTIATE_TEST_SUITE_P(Scarvell, FeatureLeaving, testing::Values(Feature{"Scarvell", "wave", 14}, Feature{"Scarvell", "free-spins", 14}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Scarvell, FeatureAnswers,
                         testing::Values(Answers{"Scarvell", {{"lose", "Stop Reset "}, {"gate", "Anticipate Stop Reset "}, {"wave", "Anticipate Stop Reset "}, {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
