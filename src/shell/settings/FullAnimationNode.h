#pragma once
#include "engine/base/Event.h"

namespace shell {

// Does this player see games with all their animations? The market decides, or leaves it to him. Whoever needs to know
// makes a node of its own; what he chose is kept on the device.
class FullAnimationNode : public Owner {
 public:
  bool NeedFullAnimation() const;
  void FastChangeUseFullAnimation(bool on);       // at once
  void DurationChangeUseFullAnimation(bool on) {  // whoever listens loads what it takes, then changes it
    ++choices;
    OnTypeAnimationChange.Raise(on);
  }
  static int Choices() { return choices; }  // so far: only the last one counts

  Event<bool> OnTypeAnimationChange;

 private:
  static inline int choices = 0;
};

}  // namespace shell
