#pragma once
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/round/LineOutput.h"

namespace slots {

// Corrects the cells of a win, as the casino's lines may differ from ours. If these cells can't have won with their
// symbols, the matching ones next to them are returned. `windows` are the windows in which the line may have won; the
// matching cells are looked for in the first.
std::vector<int> LitCells(const LineOutput& output, const SlotGameConfig& config, const LineWin& win,
                          const std::vector<const std::vector<int>*>& windows, std::vector<int> cells);

}  // namespace slots
