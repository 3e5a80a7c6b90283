#pragma once
#include <map>
#include <string>
#include <vector>

#include "slots/kit/round/RevealingView.h"

namespace slots {

struct TallWildsOutput : LineOutput {
  std::vector<int> WildMultipliers = field("multipliers");  // for each whole wild, row by row from the top left
  virtual Decimal RespinsWin() const { return 0; }          // the part of the sum that no way has won
};

// The casino lists a way for each cell of a wild. It may pay only one for both cells of a tall one: then the ways make
// more than `paid`, and this leaves out those that repeat another, so that the reels don't say more than was won.
void LeaveOutRepeatedWays(LineOutput& result, int wild, int width, Decimal paid);

// A slot that pays by ways. A wild is two cells tall, and reveals its multiplier after a win. If the best symbol wins
// on several cells of a reel, one above the other, a single picture is shown for all of them ("stack_2" to "stack_4").
class TallWildsView : public RevealingView {
 public:
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;
  int Wild() const { return wild; }
  bool ShowsStacks() const { return stacks && stacks->ChildCount() > 0; }

  Multipliers KeptBack(const LineOutput& result) const override;

 protected:
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<TallWildsOutput>(); }
  std::vector<int> Landing(const LineOutput& output) const override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;

 private:
  void ShowStacks(const TallWildsOutput& result);
  void HideStacks();

  int wild = field("wild"), best = field("best", 1);
  // The symbols for a wild of which only one half is in the window.
  int upperHalf = field("upperHalf", 20), lowerHalf = field("lowerHalf", 21);
  Ref<Object> stacks = field("stacks");
};

class TallWildsRules : public LineRules {
  void Complete(LineOutput& result, const PlayedSpin&) const override;
  std::string LineSound(const std::vector<int>& symbols, std::string usual) const override;
};

}  // namespace slots
