// Morvessa: four balls that touch each other start respins; each that joins them adds a fifth of a bet to all of them.
#include "standin/PrizeGroup.h"

static const bool dealt =
    standin::Dealer::Add("morvessa", {.wins = [](standin::Deal& deal) { standin::PayPrizeGroup(deal); }});
