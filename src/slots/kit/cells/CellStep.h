#pragma once
#include "slots/kit/cells/LineSymbol.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// The base of round steps that animate symbols in the window. Animated symbols are drawn above the shadow that darkens
// the rest of the board.
class CellStep : public SpinFeature {
 protected:
  using SpinFeature::SpinFeature;

  // Animates the symbol on this cell. With `bursts` sparks fly from it, too.
  void Show(int cell, SlotWinLineAnimationType type, bool bursts = false) {
    auto [reel, row] = View()->Board().ReelAndRow(cell);
    if (!reel) return;
    reel->ShowWinAnimationWithTwin(row, type, true);
    if (bursts) reel->PlayBurst(row);
  }
  Vec2 PlaceOf(int cell) const { return View()->Board().PlaceOf(cell); }
  float TimeOf(SlotWinLineAnimationType type) const { return View()->Config()->GetWinTime(type); }
};

}  // namespace slots
