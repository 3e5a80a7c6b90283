#include "support/EveryGame.h"

INSTANTIATE_TEST_SUITE_P(Brellow, EverySlot, testing::Values("Brellow"));
INSTANTIATE_TEST_SUITE_P(Brellow, FeatureLeaving, testing::Values(Feature{"Brellow", "free-spins", 16}), NameOfFeature);
