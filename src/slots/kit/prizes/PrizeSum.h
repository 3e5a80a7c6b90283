#pragma once
#include "engine/base/Decimal.h"
#include "engine/scene/Component.h"

namespace slots {

// A plate beside the reels with what the prizes of a feature pay so far (template `slots/PrizeSum`). It is hidden while
// that is 0. While the plate is visible, WIN hides its own 0.
class PrizeSum : public Component {
 public:
  void Show(Decimal amount);
  void GoOver();  // the amount moves into WIN, which counts from now on
  void Hide();

 private:
  Decimal shown;
  bool isOpen = false;
};

}  // namespace slots
