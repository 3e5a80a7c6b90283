#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Yssavel, EverySlot, testing::Values("Yssavel"));
INSTANTIATE_TEST_SUITE_P(Yssavel, FeatureLeaving, testing::Values(Feature{"Yssavel", "respins", 30}, Feature{"Yssavel", "jar", 16}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Yssavel, FeatureAnswers,
                         testing::Values(Answers{"Yssavel", {{"lose", "Stop Reset "}, {"jar", "Stop ShowWinLines ShowResult Reset "}, {"respins", "Anticipate Stop PlayBonusGame Reset "}}}));
