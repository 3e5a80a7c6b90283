#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Quimbly, EverySlot, testing::Values("Quimbly"));
