#pragma once
#include <vector>

#include "slots/cascade/CascadeReel.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {

// The reels of a slot with cascades. Nothing moves until the result is there.
class CascadeReelsSpinner : public ReelsSpinner {
 public:
  CascadeReelsSpinner() {
    startReelDelay = field("startReelDelay", 0.0f);
    stopReelDelay = field("stopReelDelay", 0.06f);
  }
  void SetupReels() override;
  void SetFinalSymbols(const std::vector<int>& symbols) override;
  CascadeReel* Column(int index) const { return dynamic_cast<CascadeReel*>(ReelAt(index)); }

 protected:
  void ResetReel(ReelBase& reel) override { dynamic_cast<CascadeReel&>(reel).Settle(); }

 private:
  int maxSameSymbolsOnStartWindow = field("maxSameSymbolsOnStartWindow", 7);  // so that nothing seems to have won
};

}  // namespace slots
