// Cindrel, and Ossavel in its place.
#include "standin/FallingPrizes.h"

static const bool dealt = standin::Dealer::Add("cindrel", standin::FallingPrizes());
