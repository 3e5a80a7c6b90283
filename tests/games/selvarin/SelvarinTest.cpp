#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Selvarin, EverySlot, testing::Values("Selvarin"));
INSTANTIATE_TEST_SUITE_P(Selvarin, FeatureLeaving, testing::Values(Feature{"Selvarin", "respins", 50}, Feature{"Selvarin", "super-respins", 40}, Feature{"Selvarin", "jackpot", 24}, Feature{"Selvarin", "free-respins", 60}, Feature{"Selvarin", "super-free-spins", 40}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Selvarin, FeatureAnswers,
                         testing::Values(Answers{"Selvarin", {{"lose", "Stop Reset "}, {"respins", "Anticipate Stop PlayBonusGame Reset "}, {"super-respins", "Anticipate Stop PlayBonusGame Reset "}, {"grand", "Anticipate Stop PlayBonusGame Reset "}, {"jackpot", "Anticipate Stop PlayBonusGame Reset "}, {"super-jackpot", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}, {"free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}, {"free-respins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}, {"super-free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));
