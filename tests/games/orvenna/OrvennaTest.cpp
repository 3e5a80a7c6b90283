#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Tickets, EveryInstant, testing::Values("Orvenna", "Bovarel"));
