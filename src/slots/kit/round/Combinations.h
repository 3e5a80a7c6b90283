#pragma once
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace slots {

// Reads wins from answers that don't name lines, but the cells of each win.
inline std::vector<LineWin> ReadCombinations(const Json& list) {
  struct Combination {
    int Symbol = field("symbol");
    Decimal Win = field("win");
    std::vector<int> Cells = field("win_positions");
  };
  std::vector<LineWin> wins;
  for (const Combination& one : ReadValue<std::vector<Combination>>(list)) {
    LineWin& win = wins.emplace_back(Default<LineWin>());
    win.WinningSymbol = one.Symbol;
    win.Win = one.Win;
    win.Pc = win.CombinationDegree = static_cast<int>(one.Cells.size());
    win.WayPos = one.Cells;
  }
  return wins;
}

}  // namespace slots
