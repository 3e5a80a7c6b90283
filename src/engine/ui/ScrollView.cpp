/*
 * Moves the content by finger, by wheel and by its own velocity, and reports the result once a
 * frame. The drag and wheel handlers place the content at once. OnLateFrame lets it glide while no
 * finger drags, measures the speed of a drag, and then compares place and areas with those of the
 * last frame; only a difference updates the bars, runs onChange and raises Changed. Excess is the
 * measure they share for how far the content would have to go back.
 */
#include "engine/ui/ScrollView.h"

#include "engine/scene/World.h"
#include "engine/ui/Layout.h"

namespace engine {
namespace {

const Component::Known<ScrollView> known;

// How much of the way beyond an edge the finger is followed.
float Rubber(float beyond, float view) {
  if (view <= 0) return 0;
  // Grows ever more slowly and stays below one view length: 100 beyond a view of 100 gives about
  // 35. The sign is that of `beyond`.
  return (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view * (beyond < 0 ? -1.0f : 1.0f);
}

// Moves towards a target like a damped spring, without passing it. Takes about `time` seconds.
float Settle(float from, float to, float& speed, float time, float seconds) {
  time = std::max(0.0001f, time);
  float rate = 2 / time, x = rate * seconds;
  // Approximates exp(-x), so a long frame damps more strongly instead of making the spring
  // unstable.
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  float gap = from - to, pull = (speed + rate * gap) * seconds;
  speed = (speed - rate * pull) * decay;
  float now = to + (gap + pull) * decay;
  // A result past the target is cut to it and the speed dropped, so the spring never swings over.
  if ((to > from) != (now > to)) return now;
  speed = 0;
  return to;
}

// The speed of a drag, with the way that it has made in this frame.
Vec2 WithWay(Vec2 speed, Vec2 way) {
  const float seconds = Time().realDelta;
  // Smooths over frames: one of 0.02 s takes 20% of the new speed, one of 0.1 s or longer takes it
  // whole. A frame without length keeps the old speed, as there is nothing to divide by.
  return seconds > 0 ? Lerp(speed, way / seconds, std::min(1.0f, seconds * 10)) : speed;
}

float& Along(Vec2& value, int axis) { return axis ? value.y : value.x; }

}  // namespace

void ScrollView::OnEnable() {
  if (horizontalBar) horizontalBar->Changed.Subscribe(this, &ScrollView::OnBarX);
  if (verticalBar) verticalBar->Changed.Subscribe(this, &ScrollView::OnBarY);
}

void ScrollView::OnDisable() {
  dragging = false;
  velocity = {};
  if (horizontalBar) horizontalBar->Changed.Unsubscribe(this, &ScrollView::OnBarX);
  if (verticalBar) verticalBar->Changed.Unsubscribe(this, &ScrollView::OnBarY);
}

void ScrollView::SetContent(Object* object) {
  content = object;
  velocity = {};
}

// ---- where everything is

Area ScrollView::ViewArea() const { return Viewport()->LocalArea(); }

Area ScrollView::ContentArea() const {
  if (!content) return ViewArea();
  Matrix toView = Viewport()->World().Inverse() * content->World();
  Area area = content->LocalArea();
  Vec2 a = toView(area.min), b = toView(area.Max());
  // The mapped corners are sorted, so that a mirrored scale still gives a positive size.
  return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::abs(b.x - a.x), std::abs(b.y - a.y)}};
}

Vec2 ScrollView::Excess(Vec2 moved) const {
  if (movement == Movement::Unrestricted || !content) return {};
  Area view = ViewArea(), area = ContentArea();
  Vec2 pivot = content->Rect().pivot;
  // What is smaller than the view counts as large, so that it rests at its pivot.
  Vec2 spare{std::max(0.0f, view.size.x - area.size.x), std::max(0.0f, view.size.y - area.size.y)};
  // Content of 60 in a view of 100 with its pivot at 0.5 gains 20 on both sides.
  area.min -= spare * pivot;
  area.size += spare;
  area.min += moved;
  // Negative when there is a gap at the low side, positive at the high side. OnDrag and Glide read
  // the edge from this sign. The small tolerance keeps rounding from counting as a gap.
  auto back = [](float low, float high, float viewLow, float viewHigh) {
    if (low > viewLow + 0.001f) return viewLow - low;
    if (high < viewHigh - 0.001f) return viewHigh - high;
    return 0.0f;
  };
  return {horizontal ? back(area.Left(), area.Right(), view.Left(), view.Right()) : 0,
          vertical ? back(area.Bottom(), area.Top(), view.Bottom(), view.Top()) : 0};
}

void ScrollView::MoveContent(Vec2 place) {
  Vec2 now = content->Rect().position;
  content->SetPosition({horizontal ? place.x : now.x, vertical ? place.y : now.y});
}

// Content of 300 in a view of 100 whose left side lies 50 before the view's gives 50 / 200 = 0.25.
// Content that fits has no range to divide by, so it reports just 0 or 1.
Vec2 ScrollView::GetNormalizedPosition() const {
  Area view = ViewArea(), area = ContentArea();
  auto part = [](float viewLow, float low, float viewSize, float size) {
    if (size <= viewSize) return viewLow > low ? 1.0f : 0.0f;
    return (viewLow - low) / (size - viewSize);
  };
  return {part(view.Left(), area.Left(), view.size.x, area.size.x),
          part(view.Bottom(), area.Bottom(), view.size.y, area.size.y)};
}

void ScrollView::SetNormalizedPosition(Vec2 place) {
  if (!content) return;
  layout::Refresh(content);
  Area view = ViewArea(), area = ContentArea();
  // The reverse of GetNormalizedPosition: for 0.25 with sizes 100 and 300 the content must start
  // 50 before the view, and `moved` is the way from where it starts now.
  Vec2 moved = view.min - place * (area.size - view.size) - area.min;
  Vec2 at = content->Rect().position;
  for (int axis : {0, 1}) {
    float way = Along(moved, axis);
    // An axis that is already there, or has nothing to scroll, keeps its velocity.
    // SetHorizontalPosition and SetVerticalPosition pass the other axis its present value, so its
    // glide goes on.
    bool same = std::abs(way) <= 0.01f || (axis ? area.size.y <= view.size.y : area.size.x <= view.size.x);
    if (same) continue;
    Along(at, axis) += way;
    Along(velocity, axis) = 0;
  }
  content->SetPosition(at);
}

// ---- fingers

void ScrollView::OnPointerDown(PointerEvent&) { velocity = {}; }
void ScrollView::OnPressForDrag(PointerEvent&) { velocity = {}; }

void ScrollView::OnBeginDrag(PointerEvent& event) {
  dragging = true;
  dragStart = Viewport()->ToLocal(event.pressPlace);
  contentStart = content->Rect().position;
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (!dragging || !content) return;
  // Measured from the start of the drag, not from the last event: the rubber's resistance does not
  // add up, and a finger that returns brings the content back with it.
  Vec2 place = contentStart + (Viewport()->ToLocal(event.place) - dragStart) * scrollFactor;
  Vec2 excess = Excess(place - content->Rect().position);
  place += excess;
  if (movement == Movement::Elastic) {
    Vec2 view = ViewArea().size;
    // The excess has just put the place back at the edge; this lets a part of the overshoot
    // through again. Excess points backwards, hence the minus.
    place -= {Rubber(excess.x, view.x), Rubber(excess.y, view.y)};
  }
  if (excess.x != 0) OnEdge(true, excess.x < 0);
  if (excess.y != 0) OnEdge(false, excess.y > 0);
  MoveContent(place);
  if (movement == Movement::Elastic) OnStretched();
}

// The way in the frame in which the finger lets go counts, too: on a slow phone it is most of a short flick. Where that
// frame has only just begun, it says little: then the speed from before stays.
void ScrollView::OnEndDrag(PointerEvent&) {
  if (dragging && inertia && content) {
    const Vec2 speed = WithWay(velocity, content->Rect().position - lastPlace);
    if (speed.Length() > velocity.Length()) velocity = speed;
  }
  dragging = false;
}

void ScrollView::OnPointerScroll(PointerEvent& event) {
  Vec2 way = event.scroll * Vec2{1, -1};
  // A view that scrolls only sideways takes the ordinary wheel for its own axis.
  if (!vertical && way.x == 0) way.x = event.scroll.y;
  Vec2 place = content->Rect().position + way * sensitivity;
  if (movement != Movement::Unrestricted) place += Excess(place - content->Rect().position);
  MoveContent(place);
}

// ---- every frame, after all motion

void ScrollView::Glide(float seconds) {
  Vec2 place = content->Rect().position, excess = Excess({});
  for (int axis : {0, 1}) {
    float &speed = Along(velocity, axis), &at = Along(place, axis), back = Along(excess, axis);
    if (back != 0) OnEdge(axis == 0, axis == 0 ? back < 0 : back > 0);
    if (movement == Movement::Elastic && back != 0) {
      at = Settle(at, at + back, speed, elasticity, seconds);
    } else if (inertia) {
      // Depends on time, not on the number of frames: with 0.135, half a second leaves about 37%
      // of the speed and a whole one 13.5%.
      speed *= std::pow(deceleration, seconds);
      at += speed * seconds;
    } else speed = 0;
    // Without this cut the speed would only creep towards zero, and OnLateFrame would go on
    // calling Glide.
    if (std::abs(speed) < 1) speed = 0;
  }
  if (movement == Movement::Clamped) place += Excess(place - content->Rect().position);
  MoveContent(place);
}

void ScrollView::OnLateFrame() {
  if (!content) return;
  float seconds = Time().realDelta;
  if (!dragging && seconds > 0 && (velocity != Vec2{} || Excess({}) != Vec2{})) Glide(seconds);
  Vec2 place = content->Rect().position;
  // Has to come before lastPlace is overwritten below, as the way of this frame is the difference
  // between the two.
  if (dragging && inertia) velocity = WithWay(velocity, place - lastPlace);
  Area now = ContentArea(), view = ViewArea();
  if (place == lastPlace && now == lastContent && view == lastView) return;
  lastPlace = place;
  lastContent = now;
  lastView = view;
  ShowBars();
  OnMoved();
  Vec2 part = GetNormalizedPosition();
  onChange.Run(Json::List({part.x, part.y}));
  Changed.Raise(part);
}

void ScrollView::ShowBars() {
  Vec2 part = GetNormalizedPosition(), view = ViewArea().size, whole = ContentArea().size;
  for (int axis : {0, 1}) {
    Scrollbar* bar = axis ? verticalBar : horizontalBar;
    if (!bar) continue;
    float share = Along(whole, axis) > 0 ? Along(view, axis) / Along(whole, axis) : 1;
    if (barVisibility == BarVisibility::AutoHide) bar->Host()->SetActive(share < 1);
    bar->SetSize(share);
    // A value set with notice would come back through OnBarX or OnBarY as a request to move the
    // content.
    bar->SetValueSilently(Along(part, axis));
  }
}

}  // namespace engine
