#pragma once
#include "engine/data/Field.h"

namespace slots {

// The common part of all slots' answers to play and recover, and of recorded spins. `Output` is the game's own result.
struct PlaySlotStyleGameResponse {
  Decimal BetAmount = field("betAmount");
  Json Input = raw("input");  // what was sent with the play, such as the bonus that was bought
  Json Output = raw("output");
  Decimal PlayPrize = field("playPrize");  // what is credited to the player
  bool TextGame = field("textGame");
};

}  // namespace slots
