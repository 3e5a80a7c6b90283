#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/game/WinTracker.h"
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineSlotView;
class SlotGamePopup;
class Toast;

// When in a round a step plays:
//   AfterReels       after all reels have stopped. The step may still change the window
//   BeforeLines      when the window is final, before any win is shown
//   WithLines        while all winning lines are shown together. The step can't win money. When the lines are over, or
//                    a tap ends them, its `Stop` is called
//   AfterLines       after the lines and their big win, also if there were none
//   WithBonus        after the scatters were animated, if `IsDue` returns true
//   BeforeFreeSpins  right before the popup that says how many free spins were won
//   Called           only when another step plays it
NAMED_ENUM(When, AfterReels = 0, BeforeLines = 1, AfterLines = 2, WithBonus = 3, BeforeFreeSpins = 4, Called = 5,
           WithLines = 6)

// One feature of a game, played as a step of the round. The game's view finds it anywhere among its children.
//
//   struct Harvest : SpinFeature {
//     Harvest() : SpinFeature(When::AfterLines) {}
//     Decimal WinAmount(const LineOutput& result) const override { ... }
//     Routine CoPlay(LineOutputPtr result) override { ... }  // ends at once if the result has nothing for it
//   };
//
// Steps of the same moment play one after the other, by "order" in their data, then in the order of the template.
class SpinFeature : public Component {
 public:
  explicit SpinFeature(When usual = When::AfterReels, BigWinGroup usualGroup = BigWinGroup::Own)
      : when(field("when", usual)), bigWinGroup(field("bigWinGroup", usualGroup)) {}

  // When the panel shows this bet, by which ladders and plates say what can be won: before `OnOpen`, and whenever the
  // player has chosen another.
  virtual void OnBet(Decimal bet) {}
  virtual void OnOpen() {}  // when the game opens
  // When the player comes back into an unfinished round. `result` is its last one.
  virtual void OnRecover(const LineOutput& result) {}
  virtual void OnSpin() {}                            // when the reels begin to spin, before the result is there
  virtual void OnResult(const LineOutput& result) {}  // when the result is there, before the reels stop
  virtual void OnAnticipate(int reel) {}              // when this reel begins to spin longer than the others
  virtual bool OnForcedStop() { return false; }  // when the player stops the reels; true: the step stops them itself
  virtual void OnReelStop(int reel) {}           // when this reel has stopped, before the round goes on
  virtual void OnLinesSkipped() {}               // when a tap has ended the lines
  virtual void OnRest() {}                       // when the round is over
  // When free spins begin, change their kind, or end; also when the game closes during free spins.
  virtual void OnFreeSpins(bool runs) {}
  // When the reels have stopped without a result, since the spin was refused or its round has failed. Undo here what
  // `OnSpin` did: the window shows the last result again.
  virtual void OnSpinCancelled() {}
  virtual Routine CoPlay(LineOutputPtr) { return {}; }
  // When the game closes, and when the step fails or has to end while it plays. Remove here at once what it shows.
  virtual void Stop() { StopRoutines(); }

  // What the step wins in this result: an amount, or `WinTracker::theRest` if it is what all others leave. It is asked
  // once in a round. `CoPlay` may add parts of it to WIN with `View()->Count`; the rest is added when the step has
  // played. After that a big win is celebrated, unless the step has done so itself (`View()->Won().CoTell`).
  virtual Decimal WinAmount(const LineOutput& result) const { return 0; }
  virtual Decimal AtLeast(const LineOutput& result) const { return 0; }  // the part of `theRest` that the answer names
  // The part of `WinAmount` that isn't in the answer but comes from the client's own tables: see `Worth`.
  virtual Decimal Guesses(const LineOutput& result) const { return 0; }
  virtual bool IsDue(const LineOutput& result) const { return WinAmount(result) > 0; }
  // Override it if the step's win is celebrated differently from result to result.
  virtual BigWinGroup BigWinGroupOf(const LineOutput&) const { return bigWinGroup; }
  // Wins of this step on cells of the window. They are shown among the lines while the game is idle.
  virtual std::vector<LineWin> AtRest(const LineOutput& result) const { return {}; }

  virtual bool StaysLit() const { return false; }  // true: winning symbols stay lit when the next step begins

  const When when;
  const BigWinGroup bigWinGroup;
  const int order = field("order", 0);
  const bool tapSkips = field("tapSkips", false);  // whether a tap cuts its pauses short

 protected:
  LineSlotView* View() const;
  Decimal WinShare() const;         // what the step wins in this round, also if `WinAmount` is `theRest`
  Routine CoTakeIn(float seconds);  // a pause that a tap can cut short
  // Tells an amount before a larger one follows. The popup has no button: it closes after so many seconds, or at a tap.
  Routine CoTellFirst(Ref<SlotGamePopup> popup, Decimal sum, float seconds);
  Routine CoTellWildsInVain(Toast* toast);  // if the spin wins nothing though wilds have come
};

}  // namespace slots
