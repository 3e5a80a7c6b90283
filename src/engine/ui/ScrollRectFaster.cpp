#include "engine/ui/ScrollRectFaster.h"

#include "engine/scene/World.h"

namespace engine {
namespace {
const Component::Known<ScrollRectFaster> known;
}

void ScrollRectFaster::Hold() {
  holdStartTime = Time().game;
  isHolding = true;
}

// The list flies on under a short touch: only holding still stops it. A drag, however short, is no holding.
void ScrollRectFaster::OnPointerDown(PointerEvent&) { Hold(); }
void ScrollRectFaster::OnPressForDrag(PointerEvent&) { Hold(); }

void ScrollRectFaster::OnBeginDrag(PointerEvent& event) {
  ScrollView::OnBeginDrag(event);
  isHolding = false;
}

void ScrollRectFaster::OnLateFrame() {
  if (isHolding && Time().game - holdStartTime >= 0.2) {
    velocity = {};
    isHolding = false;
    swipeCount = 0;
  }
  ScrollView::OnLateFrame();
}

void ScrollRectFaster::OnEndDrag(PointerEvent& event) {
  ScrollView::OnEndDrag(event);
  if (velocity.Length() > swipeThresholdVelocity) {
    swipeCount = std::min(swipeCount + 1, maxSwipeCount);
    velocity = velocity * (1 + 0.5f * static_cast<float>(swipeCount));
    deceleration = 0.165f;
  } else {
    swipeCount = 1;
    deceleration = 0.05f;
  }
}

// A notch of the wheel pushes the list, so that it glides to the place where it would have jumped.
void ScrollRectFaster::OnPointerScroll(PointerEvent& event) {
  constexpr float left = 0.01f;  // of the speed, a second later
  const float rate = -std::log(left);
  Vec2 from = Content()->Rect().position;
  Content()->SetPosition(from + (deceleration == left ? velocity / rate : Vec2{}));
  ScrollView::OnPointerScroll(event);
  velocity = (Content()->Rect().position - from) * rate;
  deceleration = left;
  Content()->SetPosition(from);
}

void ScrollRectFaster::OnEdge(bool horizontalAxis, bool atStart) {
  if (!horizontalAxis) return;
  swipeCount = 0;
  if (velocity.Length() > swipeThresholdVelocity) velocity = velocity * 0.25f;
  ScrollEdgeReached.Raise(atStart);
}

}  // namespace engine
