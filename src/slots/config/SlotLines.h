#pragma once
#include "slots/config/SlotIcon.h"

namespace slots {

struct SlotLines {
  std::vector<WinLine> WinLines = field("lines");
};

// Which positions of the window a line pays on, in paying order.
struct WinLineById {
  int LineId = field("line");
  std::vector<int> Symbols = field("symbols");
};
struct SlotWinLineConverter {
  std::vector<WinLineById> lines = field("lines");

  const std::vector<int>* GetLine(int id) const;  // nothing for a line it doesn't know
  int LinesLength() const { return static_cast<int>(lines.size()); }
};

}  // namespace slots
