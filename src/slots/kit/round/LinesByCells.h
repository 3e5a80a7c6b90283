#pragma once
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineTable;

// Some casinos tell a line that has won by its cells alone. One that the game's table knows is drawn like any other:
// `ReadByCells` of the view does it as it reads the result. The others show their cells only.
void FindLines(LineOutput& result, const LineTable& table);

}  // namespace slots
