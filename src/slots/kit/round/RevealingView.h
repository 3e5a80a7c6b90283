#pragma once
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// A line slot whose wilds say by how much they multiply once something has won: one after the other, and then the lines show.
class RevealingView : public LineSlotView {
 public:
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;

 protected:
  using Texts = std::vector<std::pair<int, std::string>>;  // and their cells
  virtual Texts KeptBack(const LineOutput& result) const = 0;
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  Routine CoReveal();

 private:
  void RevealNext();

  float revealDelay = field("revealDelay", 0.5f), betweenReveals = field("betweenReveals", 0.5f);
  std::deque<std::pair<int, std::string>> hidden;  // that are still to come
};

}  // namespace slots
