#pragma once
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/round/LineOutput.h"

namespace slots {

// The casino's line may run otherwise than ours. Where these cells can't have won, the fitting ones next to them have.
// `windows`: those that it may have been won in; the nearest are sought in the first.
std::vector<int> LitCells(const LineOutput& output, const SlotGameConfig& config, const LineWin& win,
                          const std::vector<const std::vector<int>*>& windows, std::vector<int> cells);

}  // namespace slots
