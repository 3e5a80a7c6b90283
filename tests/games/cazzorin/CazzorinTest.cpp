#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Cazzorin, EverySlot, testing::Values("Cazzorin"));
