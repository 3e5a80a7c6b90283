#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/config/SlotLines.h"

namespace slots {

// The win lines of a game. Its game.json names their table in assets/slots/lines.json, and the number of the first one:
// {"table": "std50", "first": 1}; or it holds lines of its own: {"rows": ["MMMMM", …]}. Points follow from them, and
// colours: once round the rainbow, unless the table has a list. With "bothWays" the same lines follow once more, paid
// from the right.
class LineTable : public Component, public ILines {
 public:
  LineTable();

  const std::vector<WinLine>& WinLines() const override { return lines; }
  const SlotWinLineConverter& Converter() const { return converter; }

  int IndexOf(int number) const { return number - first; }  // of a line in these tables
  std::vector<int> CellsOf(int number, int count) const;    // the first that it pays; none of a line that isn't there
  Color ColorOf(int number) const;

 private:
  void Add(const std::string& rows, bool fromRight);
  Vec2 Middle(int reel, int row) const;

  struct Game {  // what it reads of game.json
    Json lines = raw("lines"), grid = raw("grid");
  };
  Asset<Game> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  // From the middle of one to the next, unless the game has sizes by rows; and how far lines reach beyond the reels.
  Vec2 cell = field("cell", Vec2{160, 162});
  float gap = field("gap", 6.0f), padding = field("padding", 0.0f), end = field("end", 5.0f);

  int first = 1;
  std::vector<WinLine> lines;
  SlotWinLineConverter converter = Default<SlotWinLineConverter>();
};

}  // namespace slots
