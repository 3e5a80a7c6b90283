#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Gorvessa, EverySlot, testing::Values("Gorvessa"));
