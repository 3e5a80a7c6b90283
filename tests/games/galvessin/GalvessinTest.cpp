#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Galvessin, EverySlot, testing::Values("Galvessin"));
