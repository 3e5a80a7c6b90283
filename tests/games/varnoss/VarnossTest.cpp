#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Varnoss, EverySlot, testing::Values("Varnoss"));
INSTANTIATE_TEST_SUITE_P(Varnoss, FeatureLeaving, testing::Values(Feature{"Varnoss", "expand", 14}, Feature{"Varnoss", "free-spins", 14}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Varnoss, FeatureAnswers,
                         testing::Values(Answers{"Varnoss", {{"lose", "Anticipate ReturnToStopAnimation Stop Reset "}, {"expand", "Anticipate ReturnToStopAnimation Stop ShowWinLines ShowResult Reset "}, {"money", "Anticipate ReturnToStopAnimation Stop Reset "}, {"free-spins", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset "}}}));
