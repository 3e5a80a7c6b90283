#pragma once
#include "standin/Dealer.h"

namespace standin {

// Prizes that touch each other begin respins, and each that joins them then adds to all: "respins" in game.json says
// how many ("need") and so many bets ("adds"). A step of a Dealer:
//   Dealer::Add("morvessa", {.wins = [](Deal& deal) { PayPrizeGroup(deal); }})
bool HasPrizeGroup(const Deal& deal);           // whether its window begins respins
void PayPrizeGroup(Deal& deal, int times = 1);  // prizes that are numbers are worth so many times more

}  // namespace standin
