#pragma once
#include "slots/cascade/CascadeOutput.h"
#include "slots/kit/round/LineRound.h"

namespace slots {

// A round of a slot with cascades. `CascadeBoardRunner` shows all wins and says when the board is at rest. After that
// only the big win and free spins follow. If the player stops the spin, the final board is shown at once.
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
