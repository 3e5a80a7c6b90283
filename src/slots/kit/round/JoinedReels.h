#pragma once
#include <vector>

#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Joins several reels during free spins: they start and stop together. With "giant" in the grid of game.json, one giant
// symbol as large as all of them is shown in their place. Without it they all show the same strip.
class JoinedReels : public SpinFeature {
 public:
  JoinedReels() : SpinFeature(When::Called) {}
  void OnFreeSpins(bool begins) override;
  void OnSpin() override;
  void OnSpinCancelled() override;
  void Stop() override;

 protected:
  // Which reels are joined in the free spin that follows this result.
  virtual std::vector<int> ReelsOf(const LineOutput& last) const { return reels; }

  std::vector<int> reels = field("reels");

 private:
  void Join(float seconds);  // joins the reels for the spin that follows; outside free spins it separates them
  void Show(std::vector<int> together, float seconds);

  float fadeTime = field("fadeTime", 0.4f);
  std::vector<int> joined, before;  // the reels that are joined now, and those of the spin before
  bool hasTurned = false;           // whether the reels have spun since the game was opened
};

}  // namespace slots
