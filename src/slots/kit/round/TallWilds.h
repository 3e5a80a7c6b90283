#pragma once
#include <map>
#include <string>
#include <vector>

#include "slots/kit/round/RevealingView.h"

namespace slots {

struct TallWildsOutput : LineOutput {
  std::vector<int> WildMultipliers = field("multipliers");  // of each whole wild, from the upper left one on
};

// A slot that pays by ways. Two wilds above each other are one tall wild, which says by how much it multiplies once
// something has won. The best symbol wins as one where it stands above itself: "stack_2" to "stack_4" among its
// pictures.
class TallWildsView : public RevealingView {
 public:
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;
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
  int upperHalf = field("upperHalf", 20), lowerHalf = field("lowerHalf", 21);  // of a wild that the window's edge cuts
  Ref<Object> stacks = field("stacks");
};

class TallWildsRules : public LineRules {
  void Complete(LineOutput& result, const PlayedSpin&) const override;
  std::string LineSound(const std::vector<int>& symbols, std::string usual) const override;
};

}  // namespace slots
