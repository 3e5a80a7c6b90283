#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Zarvel, EveryInstant, testing::Values("Zarvel"));
