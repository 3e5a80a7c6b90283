#pragma once
#include "slots/cascade/CascadeOutput.h"
#include "slots/kit/round/LineServices.h"

namespace slots {

class CascadeSlotView;

// A spin whose symbols fall: the board alone says when it is over, and "stop" leads to its end.
class CascadeSpinService : public LineSpinService {
 public:
  void OnStopImmediate(SlotStateMachineState state) override;

 protected:
  std::optional<bool> Anticipates(int) const override { return {}; }
  Routine CoWaitForEndSpinning(SlotStateMachineState state) override;
  Routine CoBeforeStop() override;

 private:
  CascadeSlotView& Board() const;
};

// Cascades have shown what they won; what is left is the big win, and free spins.
class CascadeWinService : public LineWinService {
 protected:
  TransitionCommand AfterStop(const LineOutput& result) const override;
  double StoredWin(const LineOutput& result) const override { return result.CumulWin; }
};

}  // namespace slots
