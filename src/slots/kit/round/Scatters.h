#pragma once
#include <vector>

#include "slots/kit/round/LineSlotView.h"

// Finds out which scatters have won, and shows what they pay.
namespace slots {

// The cells of the winning scatters. If the answer doesn't name them, all scatters in the window.
std::vector<int> ScattersOf(const LineSlotView& view, const LineOutput& result);
// Whether the scatters pay something that isn't in WIN yet. What is counted after this call belongs to them (see
// `WinTracker::Turn`).
bool ScattersPay(LineSlotView& view);

// For games whose "fs_win" has another meaning during free spins: sets `FsWin` to how many were added. Call it in the
// constructor of the game's record, since it reads the answer.
void CountMore(LineOutput& result);

}  // namespace slots
