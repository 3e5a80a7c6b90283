#pragma once
#include "engine/scene/Component.h"

namespace slots {

// Words that tell the player what has just happened, long enough to be read; they hold nobody up, and are gone
// when the game closes. `slots/Lesson` is one below the reels, `slots/Banner` one over them.
class Saying : public Component {
 public:
  void Say();  // its own term
  void Say(const std::string& term);
  void Teach(const std::string& term = {});  // only the first times: by then everybody knows
  void Hide();

 private:
  int lessons = field("lessons", 3);
  std::map<std::string, int> taught;  // so often, by term
};

}  // namespace slots
