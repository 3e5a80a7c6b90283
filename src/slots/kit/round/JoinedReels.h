#pragma once
#include <vector>

#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Several reels turn as one while free spins run: they start and land together. With "giant" in the grid of game.json
// one symbol as large as all of them takes their place; without it they turn the same strip.
class JoinedReels : public SpinFeature {
 public:
  JoinedReels() : SpinFeature(When::Called) {}
  void OnFreeSpins(bool begins) override;
  void OnSpin() override;
  void OnSpinCancelled() override;
  void Stop() override;

 protected:
  // In the free spin that follows this result.
  virtual std::vector<int> ReelsOf(const LineOutput& last) const { return reels; }

  std::vector<int> reels = field("reels");

 private:
  void Join(float seconds);
  void Show(std::vector<int> together, float seconds);

  float fadeTime = field("fadeTime", 0.4f);
  std::vector<int> joined, before;  // now, and until the last spin
  bool hasTurned = false;           // since the game was opened
};

}  // namespace slots
