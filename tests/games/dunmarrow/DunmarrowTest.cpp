#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Dunmarrow, EverySlot, testing::Values("Dunmarrow"));
