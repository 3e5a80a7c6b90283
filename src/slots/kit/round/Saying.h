#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Words that tell the player what has just happened, long enough to be read; they hold nobody up, and are gone
// when the game closes. `slots/Lesson` is one below the reels, `slots/Banner` one over them.
class Saying : public Component {
 public:
  void Say();  // its own term
  void Say(const std::string& term);
  void Hide();
};

}  // namespace slots
