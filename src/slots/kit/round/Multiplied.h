#pragma once
#include <optional>
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace slots {

// Casinos tell the wins of lines with their multipliers or without, and of several on one line some add them, others
// multiply. What the spin has won tells which: then each line holds what it pays, and by how much that was multiplied.
// Where the sums don't tell, it holds what the casino says, and no multiplier is shown.
struct MultipliedLines {
  std::optional<Decimal> won;  // by all of the spin
  Decimal others = 0;          // so much of that not by its lines
  Decimal told = 0;            // by its lines, if the answer says it
  Decimal times = 0;           // what several on one line come to, if the answer says it

  void Settle(std::vector<LineWin>& wins) const;
};

}  // namespace slots
