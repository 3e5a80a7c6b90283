#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/reels/IReelsSpinner.h"

namespace slots {

class FlexReelsSpinner;
class ReelFlex;

// Fills the window with random symbols before the first spin.
class BaseReelsRandomizer : public Component {
 public:
  Routine RandomlySetup(FlexReelsSpinner* reelsSpinnerFlex);

 protected:
  virtual void Fill(const std::vector<ReelFlex*>& reels);
};

// The same, but the first two reels have no symbol in common, so that no line seems to win.
class LeftToRightReelsRandomizer : public BaseReelsRandomizer {
 protected:
  void Fill(const std::vector<ReelFlex*>& reels) override;
};

}  // namespace slots
