#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/config/SlotIcon.h"

namespace slots {

// How the lines of a game are drawn, in the order of their numbers.
class ILines {
 public:
  virtual ~ILines() = default;
  virtual const std::vector<WinLine>& WinLines() const = 0;
};

// Lines that are drawn point by point in a game's data, for games without a table of lines.
class SlotLines : public Component, public ILines {
 public:
  const std::vector<WinLine>& WinLines() const override { return winLines; }
  void SetWinLines(std::vector<WinLine> lines) { winLines = std::move(lines); }

 private:
  std::vector<WinLine> winLines = field("winLines");
};

// The cells of a line, in the order in which they pay.
struct WinLineById {
  int LineId = field("line");
  std::vector<int> Symbols = field("symbols");
};
struct SlotWinLineConverter {
  std::vector<WinLineById> lines = field("lines");

  const std::vector<int>* GetLine(int id) const;  // nullptr if there is no such line
  int LinesLength() const { return static_cast<int>(lines.size()); }
};

}  // namespace slots
