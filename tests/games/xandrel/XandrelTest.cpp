#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Xandrel, EverySlot, testing::Values("Xandrel"));
