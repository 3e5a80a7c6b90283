#include "slots/kit/round/LinesByCells.h"

#include <set>

#include "slots/kit/round/LineTable.h"

namespace slots {

void FindLines(std::vector<LineWin>& wins, const LineTable& table) {
  std::set<int> taken;  // several lines may begin with the same cells: each of them gets one win
  for (LineWin& win : wins) {
    auto line = std::ranges::find_if(table.Converter().lines, [&](const WinLineById& one) {
      return !win.WayPos.empty() && !taken.contains(one.LineId) && win.WayPos.size() <= one.Symbols.size() &&
             std::equal(win.WayPos.begin(), win.WayPos.end(), one.Symbols.begin());
    });
    if (line == table.Converter().lines.end()) continue;
    taken.insert(line->LineId);
    win.Line = line->LineId - table.IndexOf(0);
    win.WayPos.clear();
  }
}

}  // namespace slots
