#pragma once
#include <vector>

#include "slots/kit/round/LineSlotView.h"

// What scatters have won, and which of them.
namespace slots {

// Their cells: those that the casino names, else all in the window.
std::vector<int> ScattersOf(const LineSlotView& view, const LineOutput& result);
bool ScattersPay(LineSlotView& view);  // and it hasn't counted yet

// In games whose "fs_win" says something else while free spins run: how many come on top. It is read like a record.
void CountMore(LineOutput& result);

}  // namespace slots
