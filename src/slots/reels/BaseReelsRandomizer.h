#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/reels/IReelsSpinner.h"

namespace slots {

class FlexReelsSpinner;
class ReelFlex;

// Fills the window that stands there before the first spin, once the reels are at rest.
class BaseReelsRandomizer : public Component {
 public:
  Routine RandomlySetup(FlexReelsSpinner* reelsSpinnerFlex);

 protected:
  virtual void Fill(const std::vector<ReelFlex*>& reels);
};

// The first two reels share no symbol, so that no line seems to begin.
class LeftToRightReelsRandomizer : public BaseReelsRandomizer {
 protected:
  void Fill(const std::vector<ReelFlex*>& reels) override;
};

// The first two reels divide these symbols between them.
class LimitedLeftToRightReelsRandomizer : public BaseReelsRandomizer {
 protected:
  void Fill(const std::vector<ReelFlex*>& reels) override;

 private:
  std::vector<int> availableSymbolIds = field("availableSymbolIds");
};

}  // namespace slots
