#pragma once
#include <optional>
#include <string>
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace slots {

// Finds out how lines were multiplied. Some games send the win of a line with its multiplier, others without. And if a
// line has several multipliers, some games add them, others multiply them. `Settle` tries which of these fits the win
// of the whole spin. After that `Win` of each line is what it pays, and `Times` its multiplier. If nothing fits, the
// wins stay as the casino has sent them, and no multiplier is shown.
struct MultipliedLines {
  std::optional<Decimal> won;  // what the whole spin has won
  Decimal others = 0;          // the part of it that wasn't won by lines
  Decimal told = 0;            // what the lines have won, if the answer says it
  Decimal times = 0;           // the whole multiplier of a line, if the answer says it

  void Settle(std::vector<LineWin>& wins) const;
};

// Says how a multiplied sum comes about: "4.36 × 2 = 8.72".
std::string ProductText(Decimal product, Decimal times);

}  // namespace slots
