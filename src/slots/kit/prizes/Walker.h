#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

// A figure on a board. It walks round and round over its places, always forward; the farther, the faster. The component
// stands on the object that moves, and the game says where the places lie, as positions of that object:
//   {"is": "Walker", "body": "./Icon", "hop": 30, "squash": [0.1, 0.3]}
// "times" and "pauses" are those of a step, another one for every five steps of the way.
class Walker : public Component {
 public:
  using Step = std::function<void(int left)>;  // that are still to go

  void SetPlaces(std::vector<Vec2> positions);  // also when they move: the figure stays on its own place
  void PutOn(int place);                        // at once, also while it walks
  int At() const { return at; }
  int StepsTo(int place) const;  // a whole round to where it stands
  bool IsWalking() const { return isWalking; }
  Routine CoWalk(int steps, Step leaves, Step lands = {});

 private:
  int Count() const { return static_cast<int>(places.size()); }
  float Of(const std::vector<float>& all, int steps, float usual) const;

  Ref<Object> body = field("body");  // what is squashed as it sets out
  Vec2 squash = field("squash", Vec2{0.12f, 0.3f});
  float hop = field("hop", 0.0f);  // how high
  std::vector<float> times = field("times"), pauses = field("pauses");
  std::vector<Vec2> places;
  int at = 0;
  bool isWalking = false;
};

}  // namespace slots
