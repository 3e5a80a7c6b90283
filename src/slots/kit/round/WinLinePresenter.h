#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/config/SlotAnimationConfig.h"
#include "slots/view/SlotWinLines.h"

namespace slots {

// What a line shows besides its symbols while the game is idle: its frames, and in one of them the sum.
NAMED_ENUM(IdleLine, Symbols = 0, Frames = 1, SumFirst = 2, SumInside = 3)

// How they are told right after a spin.
NAMED_ENUM(LinesTell, Together = 0, InTurn = 1)

class LineSlotView;
class ReelBase;

// Shows the lines that have won: all at once, and then one after the other for as long as the game is idle.
class WinLinePresenter : public Component {
 public:
  struct Win {
    std::vector<int> cells;  // the winning cells, from the left
    Decimal score = 0;
    int line = -1;  // the line that is drawn; -1: only its cells show
    Color color;
    Decimal times = 1;  // by which it was multiplied: flies to the amount, from where it lies
    int equals = 1;     // how many equal lines this one stands for
    int symbol = -1;    // the symbol that has won; not every win has one
    Decimal Plain() const { return times > 1 ? score.DividedBy(times, 4).Trimmed() : score; }
  };
  void Show(LineSlotView* on, SlotWinLines* with, std::vector<Win> wins, SlotWinLineAnimationType type,
            std::function<void()> done);
  void Stop();     // ends everything at once; `done` isn't called
  void Silence();  // ends the sound of the lines

  // The steps of `LineSlotView::CoShowLines`, each for its time.
  Routine CoTell(SlotWinLineAnimationType type);  // tells the lines in the game's own way ("tells")
  Routine CoShowTogether(SlotWinLineAnimationType type);
  // Each once; the more there are, the faster. All that has won may celebrate meanwhile.
  Routine CoShowInTurn(SlotWinLineAnimationType type, bool allCelebrate = false);
  // One of them, with frames.
  Routine CoShowAlone(Win win, SlotWinLineAnimationType type, float seconds = 0, bool allCelebrate = false);
  bool TellsInTurn() const { return tells == LinesTell::InTurn; }

 private:
  Routine CoAll(SlotWinLineAnimationType type);
  Routine CoOneByOne();
  Routine CoKeepMoving(SlotWinLineAnimationType type);
  std::vector<std::pair<ReelBase*, int>> PlacesOf(const Win& win) const;
  void PlaySound(std::span<const Win> of);
  void Move(const Win& win, SlotWinLineAnimationType type);
  void Frame(const Win& win, IdleLine shows = IdleLine::SumInside, bool isMultiplied = true);
  using Multipliers = std::vector<std::pair<Vec2, std::string>>;  // where they lie, and by how much they multiply
  Multipliers MultipliersOf(const Win& win) const;
  struct Sum {  // an amount that is about to grow, and what it will be
    ReelBase* reel;
    int row;
    Decimal score = 0;
    int equals = 1;
    std::vector<Win> of = {};  // the wins that it tells together
  };
  Routine CoMultiply(Sum sum, Multipliers from);
  // Of each symbol that has won, while all lines show. Returns those that are still to be multiplied.
  std::vector<Sum> ShowSums(SlotWinLineAnimationType type);
  void Join();
  void HideCells(const Win& win);
  void Draw(const Win& win);  // draws the line of this win
  void End();
  float Duration(SlotWinLineAnimationType type) const;

  Ref<LineSlotView> view;
  Ref<SlotWinLines> drawer;

  const LinesTell tells = field("tells", LinesTell::Together);
  const IdleLine idle = field("idle", IdleLine::SumInside);
  const bool framed = field("framed", false);  // frames stand around the symbols also while all lines show at once
  const float inTurn = field("inTurn", 5.0f);  // seconds in which all are told one by one
  // While the game is idle they show one by one: after so long, with a pause before they begin anew, if they do.
  const float lazyDelay = field("lazyDelay", 1.0f), lazyPause = field("lazyPause", 0.0f);
  const bool repeats = field("repeats", true);
  const Ref<Object> multiplier = field("multiplier");  // which is none of the symbols, and holds for all lines
  const bool joinsWays = field("joinsWays", false);    // one by one, all ways of a symbol are one win, with one sum

  std::vector<Win> wins;
  std::function<void()> done;
  Routine lines;     // of the view, with what a game shows among them
  std::string tune;  // that was played last
};

}  // namespace slots
