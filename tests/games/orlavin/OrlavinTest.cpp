#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Orlavin, EverySlot, testing::Values("Orlavin"));
