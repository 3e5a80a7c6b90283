#pragma once
#include "engine/base/Decimal.h"
#include "engine/scene/Component.h"

namespace slots {

// What the prizes of a feature are worth so far, on a plate beside the reels: `slots/PrizeSum`. There is none as long as
// they are worth nothing. While it counts, WIN hides its 0.
class PrizeSum : public Component {
 public:
  void Show(Decimal amount);
  void GoOver();  // into WIN, which counts from now on
  void Hide();

 private:
  Decimal shown;
  bool isOpen = false;
};

}  // namespace slots
