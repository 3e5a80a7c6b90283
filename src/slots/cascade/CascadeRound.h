#pragma once
#include "slots/cascade/CascadeOutput.h"
#include "slots/kit/round/LineRound.h"

namespace slots {

// A round whose symbols fall: the board alone says when it is over, "stop" leads to its end, and by then it has shown
// what it won. What is left is the big win, and free spins.
class CascadeRound : public LineRound {
 public:
  void StopAtOnce() override;

 protected:
  Routine CoKeepSpinning() override;
  Routine CoBeforeStop() override;
  bool HasLines(const LineOutput&) const override { return false; }
  bool HasWin(const LineOutput& result) const override { return Of<CascadeOutput>(result).SpinWin > 0; }
};

}  // namespace slots
