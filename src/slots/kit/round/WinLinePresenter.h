#pragma once
#include "slots/config/SlotAnimationConfig.h"
#include "slots/view/SlotWinLines.h"

namespace slots {

// What a line shows besides its symbols while nothing else happens: its frames, and in one of them the sum.
NAMED_ENUM(IdleLine, Symbols = 0, Frames = 1, SumFirst = 2, SumInside = 3)

class LineSlotView;
class ReelBase;

// Shows the lines that have won: all at once, and while nothing else happens one after the other, round and round.
class WinLinePresenter : public Component {
 public:
  struct Win {
    std::vector<int> cells;  // places in the window, from the left
    Decimal score = 0;
    int line = -1;  // of the drawer; none: it has only cells
    Color color;
    int times = 1;  // by which it was multiplied: written beside the amount
  };
  struct Manner {
    bool framed = false;  // also while all show at once
    float inTurn = 5;     // seconds in which all are told one by one
    float lazyDelay = 1;  // before the first of them shows alone
    float lazyPause = 0;  // before they begin anew
    bool repeats = true;
  };
  void Show(LineSlotView* on, SlotWinLines* with, std::vector<Win> wins, SlotWinLineAnimationType type, Manner manner,
            std::function<void()> done);
  void Stop();  // at once; `done` isn't called
  IdleLine Idle = IdleLine::SumInside;

  // The steps of `LineSlotView::CoShowLines`, each for its time.
  Routine CoShowTogether(SlotWinLineAnimationType type);
  // Each once; the more there are, the faster. All that has won may celebrate meanwhile.
  Routine CoShowInTurn(SlotWinLineAnimationType type, bool allCelebrate = false);
  Routine CoShowAlone(Win win, SlotWinLineAnimationType type, float seconds = 0,
                      bool allCelebrate = false);  // with frames

 private:
  Routine CoAll(SlotWinLineAnimationType type);
  Routine CoOneByOne();
  Routine CoKeepMoving(SlotWinLineAnimationType type);
  std::vector<std::pair<ReelBase*, int>> PlacesOf(const Win& win) const;
  void PlaySound(std::span<const Win> of);
  void Move(const Win& win, SlotWinLineAnimationType type);
  void Frame(const Win& win, IdleLine shows = IdleLine::SumInside);
  void HideCells(const Win& win);
  void Draw(const Win& win);  // its line
  void End();
  float Duration(SlotWinLineAnimationType type) const;

  Ref<LineSlotView> view;
  Ref<SlotWinLines> drawer;
  Manner manner;
  std::vector<Win> wins;
  std::function<void()> done;
  Routine lines;  // of the view, with what a game shows among them
};

}  // namespace slots
