#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace play {

// A large number that counts down the seconds, with an animation for each.
class OneNumberTimer : public Component {
 public:
  void StartTimer(float from) {
    counting.Stop();
    counting = CoCount(from);
  }
  void Stop();  // and shows none

 private:
  Routine CoCount(float from);
  void Pulse();

  Ref<Text> text = field("text");
  Routine counting;
};

}  // namespace play
