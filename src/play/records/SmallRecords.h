#pragma once

#include "engine/data/Field.h"

namespace play {

// Pieces of games' results.
struct ConsolationWins {  // one symbol that pays by itself
  Decimal win = field("win");
  int symb = field("symb");
  int position = field("position");
};
struct FromTo {  // a symbol that moves from one cell to another
  int From = field("from"), To = field("to");
};

}  // namespace play
