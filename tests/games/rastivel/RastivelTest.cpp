#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Rastivel, EverySlot, testing::Values("Rastivel"));
