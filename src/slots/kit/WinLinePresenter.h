#pragma once
#include "slots/config/SlotAnimationConfig.h"
#include "slots/kit/LineTable.h"
#include "slots/view/SlotWinLines.h"

namespace slots {

class LineSlotView;

// Shows the lines that have won: all at once, and while nothing else happens one after the other, round and round.
class WinLinePresenter : public Component {
 public:
  struct Win {
    int line, cells;
    float score;
  };
  struct Stage {  // what it shows them on
    LineSlotView* view;
    LineTable* table;
    SlotWinLines* drawer;
    float lazyDelay;
  };
  void Show(const Stage& on, std::vector<Win> wins, SlotWinLineAnimationType type, std::function<void()> done);
  void Stop();  // at once; `done` isn't called

 private:
  Routine CoAll(SlotWinLineAnimationType type);
  Routine CoOneByOne();
  std::vector<int> ShowCells(const Win& win, SlotWinLineAnimationType type, bool framed);  // says what they show
  void HideCells(const Win& win);
  void End();
  float Duration(SlotWinLineAnimationType type) const;

  Ref<LineSlotView> view;
  Ref<LineTable> table;
  Ref<SlotWinLines> drawer;
  float lazyDelay = 0;
  std::vector<Win> wins;
  std::function<void()> done;
};

}  // namespace slots
