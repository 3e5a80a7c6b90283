// Ostravin.
#include "standin/FallingPrizes.h"

static const bool dealt = standin::Dealer::Add("ostravin", standin::FallingPrizes());
