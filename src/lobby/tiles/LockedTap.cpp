#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Button.h"

namespace lobby {

// Beside a button: a tap that it doesn't take, because its game is closed, moves the lock. The player sees that he was
// understood.
class LockedTap : public Component, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent&) override {
    auto* button = Get<Button>();
    if (button && !button->IsInteractable() && lock) lock->Play("refuse");
  }

 private:
  Ref<TweenAnimation> lock = field("lock");
};

namespace {
const Component::Known<LockedTap> known;
}

}  // namespace lobby
