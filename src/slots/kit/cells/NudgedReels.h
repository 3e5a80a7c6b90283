#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Nudges reels after a spin: once all have stopped, some shake and move on by a row or two, so that symbols from
// outside the window come in. The reels first stop on the result's `Window`, and end on its `LastWindow`. A game
// derives from this and says which reels:
//   struct Nudges : NudgedReels { std::vector<Nudge> NudgesOf(const LineOutput& result) const override { ... } };
// If the edge of the window can cut a tall symbol, the reels need "form": "classic".
class NudgedReels : public SpinFeature {
 public:
  struct Nudge {
    std::vector<int> shaking;  // the reels that shake before any of them moves
    std::vector<int> rows;     // for each reel, by how many rows it moves down; up if less than 0
  };
  void OnSpin() override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 protected:
  virtual std::vector<Nudge> NudgesOf(const LineOutput& result) const = 0;
  // The texts on the symbols of the window, before or after all nudges.
  virtual std::vector<std::string> Texts(const LineOutput& result, bool after) const { return {}; }

  // The two steps of a nudge, for games that override `CoPlay`.
  Routine CoShake(std::vector<int> reels);
  Routine CoNudge(LineOutputPtr result, std::vector<int> rows);
  void Settle(const LineOutput& result);  // shows the last window at once, also when the nudges were skipped

 private:
  int Total(const LineOutput& result, int reel) const;

  float shakeTime = field("shakeTime", 0.9f), shakeDistance = field("shakeDistance", 26.0f),
        shakePeriod = field("shakePeriod", 0.1f);
  float nudgeTime = field("nudgeTime", 1.0f);
  Ease ease = field("ease", Ease::InOutSine);
  std::string sound = field("sound", "Reel_Nudge");  // with "_{0}" at its end five sounds take turns
  int pulls = 0;                                     // how many reels were pulled since the game was opened
  std::vector<int> nudged;                           // for each reel, by how many rows it has moved since the spin
  std::map<int, Vec2> places;                        // where the shaking reels belong
  int moving = 0;                                    // how many reels are moving
};

}  // namespace slots
