#pragma once
#include <optional>

#include "core/Manager.h"

namespace services {

// Tells of fingers that are drawn across the screen: each frame of the way once it is long enough, and when they lift.
class SwipeController : public Manager {
 public:
  Event<Vec2, Vec2, bool> SwipeDetected;  // from, to, and whether the finger has lifted; canvas units

  void OnFrame() override;

 private:
  void Check(bool hasEnded);

  float minSwipeDistance = field("MinSwipeDistance", 5.0f);  // percent of the screen's height, along one axis
  std::optional<Vec2> start;
  Vec2 end;
};

}  // namespace services
