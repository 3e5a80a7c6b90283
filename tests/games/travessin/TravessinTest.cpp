#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Travessin, EverySlot, testing::Values("Travessin"));
