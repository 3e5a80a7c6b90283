#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

class ReelBase;
class ReelBoard;

// One cell of the window, and the symbol that it becomes.
struct CellChange {
  int cell = 0, symbol = 0;
  std::string meta = {};
};

// Changes cells of the window one after the other, for example while a wild spreads. When the player skips the
// animation, call `Finish`: all cells that are left change at once, and routines that wait for `Change` go on.
class CellChanger : public Component {
 public:
  // Called for each cell that changes, to animate it or play a sound. Not called for cells that `Finish` changes.
  using Show = std::function<void(ReelBase& reel, int row)>;
  Routine Change(ReelBoard* board, std::vector<CellChange> changes, float between, Show show);
  void Finish();

 private:
  struct Batch {
    ReelBoard* board;
    std::deque<CellChange> left;
    Show show;
    bool isSkipping = false;
    void Next(bool isShown);
  };
  std::vector<std::shared_ptr<Batch>> batches;
};

}  // namespace slots
