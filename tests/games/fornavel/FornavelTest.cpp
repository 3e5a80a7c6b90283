#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Fornavel, EverySlot, testing::Values("Fornavel"));
INSTANTIATE_TEST_SUITE_P(Fornavel, FeatureLeaving, testing::Values(Feature{"Fornavel", "respins", 24}, Feature{"Fornavel", "wheel", 34}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Fornavel, FeatureAnswers,
                         testing::Values(Answers{"Fornavel", {{"lose", "Stop Reset "}, {"respins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}, {"jackpot", "Anticipate Stop PlayBonusGame Reset "}, {"wheel", "Anticipate Stop PlayBonusGame Reset "}}}));
