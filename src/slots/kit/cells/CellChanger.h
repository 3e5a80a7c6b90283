#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

class LineSlotView;
class ReelBase;

// A cell of the window that becomes another symbol.
struct CellChange {
  int cell = 0, symbol = 0;
  std::string meta = {};
};

// Changes cells one after the other: a wild spreads, covers open. It always comes to its end: if the player is in a
// hurry, all cells that are left change at once, and routines that wait for it go on.
class CellChanger : public Component {
 public:
  using Show = std::function<void(ReelBase& reel, int row)>;  // what moves or sounds as a cell changes
  Routine Change(LineSlotView* view, std::vector<CellChange> changes, float between, Show show);
  void Finish();

 private:
  struct Batch {
    LineSlotView* view;
    std::deque<CellChange> left;
    Show show;
    bool isSkipping = false;
    void Next(bool isShown);
  };
  std::vector<std::shared_ptr<Batch>> batches;
};

}  // namespace slots
