#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Skivvet, EveryInstant, testing::Values("Skivvet"));
