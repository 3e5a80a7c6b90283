#pragma once
#include "engine/data/Field.h"

namespace shell {

// What blows loose things about.
class WindBehaviorSettings {
 public:
  float WindPower() const { return windPower; }
  Vec2 Direction() const { return direction; }

 private:
  float windPower = field("windPower", 1.0f);
  Vec2 direction = field("direction");
};

}  // namespace shell
