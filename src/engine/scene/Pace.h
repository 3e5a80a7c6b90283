#pragma once
#include "engine/scene/World.h"

namespace engine {

// What the last frame changed on the screen. The world finds it out once a frame, for whoever leaves frames out or counts
// them.
class Pace {
 public:
  enum Kind {
    Still,
    Calm,    // only what moves slowly and without end
    Lively,  // also while something is built behind what shows
  };
  static Kind Now() { return World::Current().Service<Pace>().kind; }

  // `Object::changes` counts what may show. These grow with hidden things, too: when children come, go, move or switch,
  // and with whatever layouts go by.
  static inline uint64_t built = 0, sized = 0;
  static void Count(const Object& object) {  // it looks different now
    if (object.IsActiveInTree() && object.IsShown()) ++Object::changes;
  }

  uint64_t calm = 0;  // changes since the last frame that calm motion made
  struct Lights {     // what it has changed since the screen was last drawn
    uint64_t changes = 0;
    std::vector<Ref<Object>> objects;
    bool areAll = true;  // nobody knows what else otherwise
  } lights;
  void EndFrame();

  // Between two frames only calm motion goes on.
  static void Glow(float seconds);
  Event<float> Glows;

 private:
  Kind kind = Lively;
  uint64_t changesBefore = Object::changes, builtBefore = built;
};

}  // namespace engine
