#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Ulvarest, EverySlot, testing::Values("Ulvarest"));
