#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Zandorin, EveryInstant, testing::Values("Zandorin"));
