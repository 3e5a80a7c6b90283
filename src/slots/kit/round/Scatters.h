#pragma once
#include <vector>

#include "slots/kit/round/LineSlotView.h"

// Finds out which scatters have won, and shows what they pay.
namespace slots {

// The cells of the winning scatters. If the answer doesn't name them, all scatters in the window.
std::vector<int> ScattersOf(const LineSlotView& view, const LineOutput& result);
bool ScattersPay(LineSlotView& view);  // whether they pay something that isn't in WIN yet

// For games whose "fs_win" has another meaning during free spins: reads how many were added. Call it while the answer's
// record is open.
void CountMore(LineOutput& result);

}  // namespace slots
