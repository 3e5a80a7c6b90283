#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"

namespace slots {

// A figure that walks step by step over the places of a board, always forward and round again. On a long way it walks
// faster. Add the component to the object that moves, and call `SetPlaces` with that object's positions:
//   {"is": "Walker", "body": "./Icon", "hop": 30, "squash": [0.1, 0.3]}
// "times" and "pauses" are the seconds of a step and after it. The first numbers are for ways of up to five steps, the
// second for up to ten, and so on.
class Walker : public Component {
 public:
  using Step = std::function<void(int left)>;  // `left`: how many steps are still to go

  void SetPlaces(std::vector<Vec2> positions);  // call it again when the board moves; the figure keeps its place
  void PutOn(int place);                        // without walking; ends a walk
  int At() const { return at; }
  int StepsTo(int place) const;  // a whole round if the figure is there already
  bool IsWalking() const { return isWalking; }
  Routine CoWalk(int steps, Step leaves, Step lands = {});  // calls `leaves` before each step, `lands` after it

 private:
  int Count() const { return static_cast<int>(places.size()); }
  float Of(const std::vector<float>& all, int steps, float usual) const;

  Ref<Object> body = field("body");  // the picture that is squashed at each step
  Vec2 squash = field("squash", Vec2{0.12f, 0.3f});
  float hop = field("hop", 0.0f);  // how high it jumps at each step
  std::vector<float> times = field("times"), pauses = field("pauses");
  std::vector<Vec2> places;
  int at = 0;
  bool isWalking = false;
};

}  // namespace slots
