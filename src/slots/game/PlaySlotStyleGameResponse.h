#pragma once
#include "engine/data/Field.h"

namespace slots {

// The envelope of every slot's answer to play, recover and of each replayed spin. `Output` is the game's own result.
struct PlaySlotStyleGameResponse {
  Decimal BetAmount = field("betAmount");
  Json Input = raw("input");
  Json Output = raw("output");
  Decimal PlayPrize = field("playPrize");
  bool TextGame = field("textGame");
};

}  // namespace slots
