#pragma once
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineTable;

// For games whose answers name only the cells of a winning line ("byCells": true in "lines"). Finds the line in the
// game's table, so that it can be drawn. If there is none, only its cells are shown.
void FindLines(std::vector<LineWin>& wins, const LineTable& table);

}  // namespace slots
