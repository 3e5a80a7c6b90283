#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Morrintal, EveryInstant, testing::Values("Morrintal"));
