#pragma once
#include "engine/base/Decimal.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// What features have won besides the lines: its money joins them, then a multiplier multiplies all of it. The whole is one win.
class WinOnTop : public SpinFeature {
 public:
  WinOnTop() : SpinFeature(When::AfterLines) {}
  double WinOf(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;

 protected:
  struct Parts {
    double money = 0;
    int times = 1;
  };
  virtual Parts PartsOf(const LineOutput& result) const = 0;
  virtual void ShowMoney() = 0;  // where it comes from
  virtual void ShowTimes() = 0;
  virtual void OnPaid() {}  // also when there was nothing to pay

 private:
  Decimal Whole(const LineOutput& result) const;
  float pause = field("pause", 0.7f);
};

// The view of such a game: while more is to come, lines alone are no big win.
class WinOnTopView : public LineSlotView {
 public:
  void ShowWinAnimation(double win, float bet, bool hasBonusGame, std::function<void(bool)> callback) override;
};

}  // namespace slots
