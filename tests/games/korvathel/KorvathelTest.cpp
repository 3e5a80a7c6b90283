#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Korvathel, EverySlot, testing::Values("Korvathel"));
