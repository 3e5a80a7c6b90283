#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Emvarrow, EverySlot, testing::Values("Emvarrow"));
INSTANTIATE_TEST_SUITE_P(Emvarrow, FeatureLeaving, testing::Values(Feature{"Emvarrow", "phoenix", 14}, Feature{"Emvarrow", "free-spins", 20}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Emvarrow, FeatureAnswers,
                         testing::Values(Answers{"Emvarrow", {{"hot-zone", "Stop ShowWinLines ShowResult Reset "}, {"phoenix", "Stop ShowWinLines ShowResult Reset "}, {"all-fire", "Stop ShowWinLines ShowResult Reset "}, {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
