// No page uses them yet.
#pragma once
#include "engine/scene/Component.h"
#include "slots/kit/round/LineTable.h"

namespace slots {

// Writes the drawn win lines of a game into the log, as "points" in its data say them. Use it when the cells of a game
// have moved: the points are taken from where its reels stand now.
class LinesPointsGenerator : public Component {
 public:
  void Generate() const;
};

// Lists the cells of the first win lines of a game in one line of the log, to compare them with a casino's table.
class WinLineConverterToArray : public Component {
 public:
  void Generate() const;

 private:
  int lineCount = field("lineCount", 50);
};

}  // namespace slots
