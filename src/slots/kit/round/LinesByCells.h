#pragma once
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineTable;

// Some casinos tell a line that has won by its cells alone: "byCells": true in "lines". One that the game's table knows
// is drawn like any other. The others show their cells only.
void FindLines(LineOutput& result, const LineTable& table);

}  // namespace slots
