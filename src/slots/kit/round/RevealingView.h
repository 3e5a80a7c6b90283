#pragma once
#include <deque>
#include <functional>
#include <vector>

#include "slots/kit/round/LineSlotView.h"

namespace slots {

// A line slot whose wilds say by how much they multiply once something has won: all at once, and then the lines show.
class RevealingView : public LineSlotView {
 public:
  void DestroyGame() override;
  void SkipWinLineAnimation(bool isFast) override;
  // Ways that run through both halves of a tall symbol look alike: they show as one.
  void ShowWinLines(const std::vector<LineWin>& wins, SlotWinLineAnimationType type,
                    std::function<void()> callback) override;

 protected:
  using Multipliers = std::vector<std::pair<int, int>>;  // cells, and by how much each multiplies
  virtual Multipliers KeptBack(const LineOutput& result) const = 0;
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  Routine CoReveal();
  void OnLineAlone(const std::vector<int>& cells) override;  // what multiplies it moves

 private:
  using Place = std::pair<ReelBase*, int>;  // a reel and a row on it
  using Places = std::vector<Place>;
  Places PlacesOf(const std::vector<int>& cells) const;
  void RevealNext();

  Places multipliers;

  float revealDelay = field("revealDelay", 0.5f), revealTime = field("revealTime", 0.5f);
  std::deque<std::pair<int, int>> hidden;  // of those that were kept back
};

}  // namespace slots
