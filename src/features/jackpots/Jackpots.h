#pragma once
#include "engine/Layers.h"

// The jackpot lottery, whose codes are earned by bets and whose winning code is drawn digit by digit, and the jackpots
// that single games collect.
namespace features::jackpots {
using namespace lobby;
}
