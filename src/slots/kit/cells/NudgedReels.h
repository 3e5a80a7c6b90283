#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "slots/kit/round/SpinFeature.h"
#include "slots/kit/round/Toast.h"

namespace slots {

// Reels that can't let it be: once all stand some of them shake, slip a row or two, and bring in what was just outside
// the window. They land on the result's Window and end on its LastWindow.
//   struct Nudges : NudgedReels { std::vector<Slip> NudgesOf(const LineOutput& result) const override { ... } };
// Tall symbols that the edge of the window cuts need "form": "classic".
class NudgedReels : public SpinFeature {
 public:
  struct Nudge {
    std::vector<int> shaking;  // reels, before any slips
    std::vector<int> rows;     // by reel: so many down; up if it is less than 0
  };
  void OnSpin() override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 protected:
  virtual std::vector<Nudge> NudgesOf(const LineOutput& result) const = 0;
  // Whether the text `told` appears when this reel is nudged.
  virtual bool IsTold(const LineOutput& result, int reel) const { return true; }
  // Beside the symbols of either window.
  virtual std::vector<std::string> Texts(const LineOutput& result, bool after) const { return {}; }

  // For games that tell it in their own order.
  Routine CoShake(std::vector<int> reels);
  Routine CoNudge(LineOutputPtr result, std::vector<int> rows);
  void Settle(const LineOutput& result);  // whatever came of it: that window stands there

 private:
  int Total(const LineOutput& result, int reel) const;

  float shakeTime = field("shakeTime", 0.9f), shakeDistance = field("shakeDistance", 26.0f),
        shakePeriod = field("shakePeriod", 0.1f);
  float nudgeTime = field("nudgeTime", 1.0f);
  Ease ease = field("ease", Ease::InOutSine);
  Ref<Toast> told = field("told");  // why they slip
  std::vector<int> nudged;          // rows, by reel
  std::map<int, Vec2> places;       // of the reels that shake
  int moving = 0;
};

}  // namespace slots
