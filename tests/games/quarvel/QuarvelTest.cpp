#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Quarvel, EverySlot, testing::Values("Quarvel"));
