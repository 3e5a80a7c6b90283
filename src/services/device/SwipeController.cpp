#include "services/device/SwipeController.h"

#include "engine/device/Display.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"

namespace services {
namespace {

const Component::Known<SwipeController> known;

}  // namespace

void SwipeController::OnFrame() {
  const Touch& touch = Touch::Current();
  if (!SwipeDetected.HasSubscribers()) return start.reset();
  if (touch.WasPressed()) start = end = touch.Place();
  if (!start) return;
  bool hasEnded = touch.WasReleased(), hasMoved = !(touch.Place() == end);
  if (!hasEnded && !touch.IsPressed()) return start.reset();  // the app lost the finger
  end = touch.Place();
  if (hasEnded || hasMoved) Check(hasEnded);
  if (hasEnded) start.reset();
}

void SwipeController::Check(bool hasEnded) {
  float needed = Stage::Current().ToPlace(Display::Shared().Size()).y * minSwipeDistance / 100;
  Vec2 way = end - *start;
  if (std::max(std::abs(way.x), std::abs(way.y)) > needed) SwipeDetected.Raise(*start, end, hasEnded);
}

}  // namespace services
