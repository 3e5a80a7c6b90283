#pragma once
#include "engine/base/Decimal.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// A step that adds money to the win of the lines, and then multiplies the whole. All of it is celebrated as one win.
class WinOnTop : public SpinFeature {
 public:
  WinOnTop() : SpinFeature(When::AfterLines, BigWinGroup::Lines) {}
  Decimal WinAmount(const LineOutput&) const override { return WinTracker::theRest; }
  Decimal AtLeast(const LineOutput& result) const override { return PartsOf(result).money; }
  Routine CoPlay(LineOutputPtr result) override;

 protected:
  struct Parts {
    Decimal money = 0;
    int times = 1;
  };
  virtual Parts PartsOf(const LineOutput& result) const = 0;
  virtual void ShowMoney() = 0;  // animates the source of the money
  virtual void ShowTimes() = 0;  // the same for the multiplier
  virtual void OnPaid() {}       // called when all is counted, before a big-win popup; also if nothing was won

 private:
  Routine CoPayScatters(LineOutputPtr result);  // pays scatters earlier than usual, as they are multiplied, too
  float pause = field("pause", 0.7f);
};

}  // namespace slots
