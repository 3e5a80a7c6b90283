#pragma once
#include <deque>
#include <vector>

#include "slots/kit/round/LineSlotView.h"

namespace slots {

// A line slot whose wilds reveal their multipliers only after a win, and before its lines are shown.
class RevealingView : public LineSlotView {
 public:
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;

 protected:
  using Multipliers = std::vector<std::pair<int, int>>;              // cells and their multipliers
  virtual Multipliers KeptBack(const LineOutput& result) const = 0;  // those that are revealed after a win
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  Routine CoReveal();
  void OnLineAlone(const std::vector<int>& cells) override;  // animates the multipliers of this win

 private:
  using Place = std::pair<ReelBase*, int>;  // a reel and a row on it
  using Places = std::vector<Place>;
  Places PlacesOf(const std::vector<int>& cells) const;
  void RevealNext();

  float revealDelay = field("revealDelay", 0.5f), revealTime = field("revealTime", 0.5f);
  std::deque<std::pair<int, int>> hidden;  // the multipliers that are still to be revealed
};

}  // namespace slots
