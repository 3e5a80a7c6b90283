#pragma once
#include "engine/base/Decimal.h"
#include "engine/scene/Component.h"

namespace slots {

// A plate beside the reels with what the prizes of a feature pay so far (template `slots/PrizeSum`). It is hidden while
// that is 0, unless "showsZero" is set. When the feature pays, the plate keeps its sum until WIN has all of it.
class PrizeSum : public Component {
 public:
  void Show(Decimal amount);
  void PayTo(Decimal paid);  // call it when so much of the sum is in WIN: the plate goes once that is all
  void Hide();

 private:
  const bool showsZero = field("showsZero", false);
  Decimal shown;
  bool isOpen = false;
};

}  // namespace slots
