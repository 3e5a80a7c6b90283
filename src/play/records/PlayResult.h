#pragma once
#include "engine/data/Field.h"

namespace play {

// The casino's answer to a play, and to the question what was left unfinished. The spins of an opponent and of a replay
// are written in the same way. `Output` is the game's own result; `OutputOf` (Output.h) also reads it from a text.
struct PlayResult {
  Decimal BetAmount = field("betAmount");
  Json Input = raw("input");  // what was sent with the play, such as the bonus that was bought
  Json Output = raw("output");
  Decimal PlayPrize = field("playPrize");  // what is credited to the player
  bool TextGame = field("textGame");       // played as text

  Json Written() const {
    return Json::Object({{"betAmount", BetAmount},
                         {"input", Input},
                         {"output", Output},
                         {"playPrize", PlayPrize},
                         {"textGame", TextGame}});
  }
};

}  // namespace play
