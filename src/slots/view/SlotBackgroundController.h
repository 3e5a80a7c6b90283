#pragma once
#include "engine/ui/CanvasGroup.h"

namespace slots {

// What stands behind the reels: one look for the base game, one for free spins. Games that move from one to the other
// override the animated change.
class SlotBackgroundController : public Component {
 public:
  virtual void ChangeBackground(bool isFreespinMode, bool animated);

  Event<bool> Changed;  // whether it is that of free spins

 protected:
  Ref<CanvasGroup> regularBackground = field("regularBackground");
  Ref<CanvasGroup> fsBackground = field("fsBackground");
};

}  // namespace slots
