#pragma once
#include <string>

#include "engine/base/Decimal.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// What features have won besides the lines: its money joins them, then a multiplier multiplies all of it. The whole is
// one win.
//   {"is": "...", "panel": "HUD/Plate/Win"}   what it is made of flies there, and is counted as it arrives
class WinOnTop : public SpinFeature {
 public:
  WinOnTop() : SpinFeature(When::AfterLines, BigWinGroup::Lines) {}
  Decimal WinAmount(const LineOutput&) const override { return WinTracker::theRest; }
  Decimal AtLeast(const LineOutput& result) const override { return PartsOf(result).money; }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 protected:
  struct Parts {
    Decimal money = 0;
    int times = 1;
  };
  virtual Parts PartsOf(const LineOutput& result) const = 0;
  virtual void ShowMoney() = 0;  // where it comes from, which may `Send` it
  virtual void ShowTimes() = 0;
  void Send(const std::string& what, Vec2 from) { FlyAmount(what, from, panel, flight); }
  virtual void OnPaid() {}  // also when it paid 0; before its big-win popup

 private:
  Routine CoPayScatters(LineOutputPtr result);  // before their turn: all of the win is multiplied
  Ref<Object> panel = field("panel");
  float pause = field("pause", 0.7f), flight = field("flight", 0.6f);
};

}  // namespace slots
