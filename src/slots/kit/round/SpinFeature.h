#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/game/WinTracker.h"
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineSlotView;

// The moment of a round at which a step plays:
//   AfterReels       all reels stand; the window may still change, and counts as the step leaves it
//   BeforeLines      the window is final, and no win has been shown yet
//   WithLines        beside the lines, once they show; not while they show one by one later. It brings no money. When all
//                    of that is over, or a tap ends it, `Stop` takes down what still stands
//   AfterLines       the lines are over, and their big win; also when there were none
//   WithBonus        the scatters have moved. Only in a round that brings a bonus: `IsDue` says so
//   BeforeFreeSpins  right before the popup that tells how many free spins were won
//   Called           never by itself: another step plays it
NAMED_ENUM(When, AfterReels = 0, BeforeLines = 1, AfterLines = 2, WithBonus = 3, BeforeFreeSpins = 4, Called = 5,
           WithLines = 6)

// A step of a round: one feature of a game, anywhere below the game's view, which finds it by itself.
//
//   struct Harvest : SpinFeature {
//     Harvest() : SpinFeature(When::AfterLines) {}
//     Decimal WinAmount(const LineOutput& result) const override { ... }
//     Routine CoPlay(LineOutputPtr result) override { ... }  // over at once when the result doesn't concern it
//   };
//
// Steps of the same moment play one after the other: by "order" in their data, then as they stand in the template.
class SpinFeature : public Component {
 public:
  explicit SpinFeature(When usual = When::AfterReels, BigWinGroup usualGroup = BigWinGroup::Own)
      : when(field("when", usual)), bigWinGroup(field("bigWinGroup", usualGroup)) {}

  virtual void OnOpen() {}  // the game opens
  // The player comes back to an unfinished play: this is its last result.
  virtual void OnRecover(const LineOutput& result) {}
  virtual void OnSpin() {}                            // the reels begin to turn; the result is still to come
  virtual void OnResult(const LineOutput& result) {}  // the result is there, and the reels will land on it
  virtual void OnAnticipate(int reel) {}              // this reel is waited for
  virtual bool OnForcedStop() { return false; }       // the player stops the reels; true: the step sees to them itself
  virtual void OnReelStop(int reel) {}                // this reel stands, and shows what it landed on
  virtual void OnRest() {}                            // the round is over
  // Of free spins: one begins, becomes another kind, or is over; also when the game closes.
  virtual void OnFreeSpins(bool runs) {}
  // The reels stand without having landed: the spin was refused, or its round has failed. What `OnSpin` took away is
  // there again, as the last result left it, and no reel turns any more.
  virtual void OnSpinCancelled() {}
  virtual Routine CoPlay(LineOutputPtr) { return {}; }
  virtual void Stop() { StopRoutines(); }  // the game closes, or the round is over: all of it has to go

  // What it brings, asked once a round: a sum, or `WinTracker::theRest`. The step counts it as it shows
  // (`View()->Count`). What it hasn't counted counts up once it has played. Then all of it is celebrated if it is a big
  // win, unless the step has done so (`View()->Won().CoTell`).
  virtual Decimal WinAmount(const LineOutput& result) const { return 0; }
  virtual Decimal AtLeast(const LineOutput& result) const { return 0; }  // of `theRest`: what the answer says
  // The part of that sum which only our own tables know: see `Worth`.
  virtual Decimal Guesses(const LineOutput& result) const { return 0; }
  virtual bool IsDue(const LineOutput& result) const { return WinAmount(result) > 0; }
  // For steps that are celebrated now in one way, now in another.
  virtual BigWinGroup BigWinGroupOf(const LineOutput&) const { return bigWinGroup; }
  // Those of its wins that lie on the reels: while the game rests they show there among the lines.
  virtual std::vector<LineWin> AtRest(const LineOutput& result) const { return {}; }

  virtual bool StaysLit() const { return false; }  // what shows on the cells stays, though something else begins

  const When when;
  const BigWinGroup bigWinGroup;
  const int order = field("order", 0);
  const bool tapSkips = field("tapSkips", false);  // a tap cuts its pauses short

 protected:
  LineSlotView* View() const;
  Decimal WinShare() const;         // what it brings in this round, once the sum is shared out
  Routine CoTakeIn(float seconds);  // what shows now is worth so long, unless a tap goes on
};

}  // namespace slots
