#pragma once
#include "engine/base/Decimal.h"
#include "engine/scene/Component.h"

namespace slots {

// A plate beside the reels with what the prizes of a feature pay so far (template `slots/PrizeSum`). It is hidden while
// that is 0. While the plate is visible, dots stand in WIN in place of a 0.
class PrizeSum : public Component {
 public:
  void Show(Decimal amount);
  void GoOver();  // hides the plate when the amount is counted into WIN. Until `Hide` the dots stay
  void Hide();

 private:
  Decimal shown;
  bool isOpen = false;
};

}  // namespace slots
