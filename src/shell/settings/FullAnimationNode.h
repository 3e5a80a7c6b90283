#pragma once
#include "engine/base/Event.h"

namespace shell {

// Does this player see games with all their animations? The market decides, or leaves it to him. Each class that
// needs to know has a node of its own; his choice is kept on the device.
class FullAnimationNode : public Owner {
 public:
  bool NeedFullAnimation() const;
  void FastChangeUseFullAnimation(bool on);       // at once
  void DurationChangeUseFullAnimation(bool on) {  // listeners first load what it takes
    ++choices;
    AnimationTypeChanged.Raise(on);
  }
  static int Choices() { return choices; }  // so far: only the last one counts

  Event<bool> AnimationTypeChanged;

 private:
  static inline int choices = 0;
};

}  // namespace shell
