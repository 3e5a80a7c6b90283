#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Lunvarro, EverySlot, testing::Values("Lunvarro"));
