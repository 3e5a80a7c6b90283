#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/config/SlotLines.h"

namespace slots {

// The win lines of a game. "lines" in game.json names a table in assets/slots/lines.json, and says which number its
// first line has: {"table": "std50", "first": 1}. Or it holds the lines itself: {"rows": ["MMMMM", …]}. If the table
// lists no colours, the lines have those of the rainbow. With "bothWays" all lines are added once more, paid from the
// right.
class LineTable : public Component, public ILines {
 public:
  LineTable();

  const std::vector<WinLine>& WinLines() const override { return lines; }
  const SlotWinLineConverter& Converter() const { return converter; }

  int IndexOf(int number) const { return number - first; }  // the index of a line with this number
  std::vector<int> CellsOf(int number, int count) const;    // its first `count` cells; empty if there is no such line
  Color ColorOf(int number) const;

 private:
  void Add(const std::string& rows, bool fromRight);
  Vec2 Middle(int reel, int row) const;

  struct Game {  // read from game.json
    Json lines = raw("lines"), grid = raw("grid");
  };
  Asset<Game> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  // The distance between the middles of two cells, unless the game has its own sizes. `end` is how far lines reach
  // beyond the reels.
  Vec2 cell = field("cell", Vec2{160, 162});
  float gap = field("gap", 6.0f), padding = field("padding", 0.0f), end = field("end", 5.0f);

  int first = 1;
  std::vector<WinLine> lines;
  SlotWinLineConverter converter = Default<SlotWinLineConverter>();
};

}  // namespace slots
