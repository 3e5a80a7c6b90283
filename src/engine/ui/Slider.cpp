/*
 * Translates between a place on a track, a value and the anchors of a handle, for a slider with a
 * range and a scrollbar whose handle has a length. A touch goes through PartAt into Set, which
 * limits the value, drops repeats, redraws and only then tells listeners.
 */
#include "engine/ui/Slider.h"

#include <tuple>

#include "engine/ui/Image.h"

namespace engine {
namespace {
const Component::Known<Slider> slider;
const Component::Known<Scrollbar> scrollbar;

bool IsAcross(Direction direction) {
  return direction == Direction::LeftToRight || direction == Direction::RightToLeft;
}
bool IsReversed(Direction direction) {
  return direction == Direction::RightToLeft || direction == Direction::TopToBottom;
}

// Sets an object's anchors along the direction to a part of its parent.
void Span(Object* object, Direction direction, float from, float to) {
  if (!object) return;
  // Mirrored and swapped, so that `from` stays the lower one: 0 to 0.3 becomes 0.7 to 1.
  if (IsReversed(direction)) std::tie(from, to) = std::pair(1 - to, 1 - from);
  Vec2 low = object->Rect().anchorMin, high = object->Rect().anchorMax;
  (IsAcross(direction) ? low.x : low.y) = from;
  (IsAcross(direction) ? high.x : high.y) = to;
  object->SetAnchors(low, high);
}

// How far along the track a touch is, from 0 to 1.
float PartAt(const Object* track, Direction direction, Vec2 place) {
  Area area = track->LocalArea();
  Vec2 part = (track->ToLocal(place) - area.min) / area.size;
  float along = IsAcross(direction) ? part.x : part.y;
  return IsReversed(direction) ? 1 - along : along;
}

const Object* TrackOf(const Component& control, const Ref<Object>& handle) {
  // The handle's anchors are parts of its parent, so touches must be measured on that same object.
  return handle && handle->Parent() ? handle->Parent() : control.Host();
}

}  // namespace

// ---- Slider

void Slider::OnEnable() {
  Selectable::OnEnable();
  Set(value, false);
  // Set returns before drawing when the value already fits, so the first picture needs its own
  // call.
  Show();
}

void Slider::SetRange(float min, float max) {
  low = min;
  high = max;
  Set(value, false);
  Show();
}

void Slider::Set(float wanted, bool tell) {
  // The limits are sorted because std::clamp needs them in order, while a range may run from high
  // to low.
  wanted = std::clamp(wanted, std::min(low, high), std::max(low, high));
  if (whole) wanted = std::nearbyint(wanted);
  if (wanted == value) return;
  value = wanted;
  Show();
  if (!tell) return;
  onChange.Run(value);
  Changed.Raise(value);
}

void Slider::Show() {
  float part = GetNormalized();
  if (Object* object = fill) {
    Image* image = object->Get<Image>();
    if (image && image->GetPicture() && image->GetKind() == Image::Kind::Filled) image->SetFill(part);
    else Span(object, direction, 0, part);
  }
  Span(handle, direction, part, part);
}

void Slider::Follow(const PointerEvent& event) {
  if (IsInteractable()) SetNormalized(Clamp01(PartAt(TrackOf(*this, handle), direction, event.place)));
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event);
}
void Slider::OnDrag(PointerEvent& event) { Follow(event); }

// ---- Scrollbar

void Scrollbar::OnEnable() {
  Selectable::OnEnable();
  Show();
}

void Scrollbar::SetSize(float part) {
  constexpr float shortest = 40;  // a finger finds it, however long the list
  const Vec2 track = TrackOf(*this, handle)->Size();
  const float length = std::max(1.0f, IsAcross(direction) ? track.x : track.y);
  // A track of 200 allows no less than 40 / 200 = 0.2; on one of 1000 the floor of 0.08 is larger
  // and wins. A track shorter than 40 is filled whole.
  part = std::clamp(part, std::min(1.0f, std::max(0.08f, shortest / length)), 1.0f);
  if (size == part) return;
  size = part;
  Show();
}

void Scrollbar::Set(float wanted, bool tell) {
  wanted = Clamp01(wanted);
  if (wanted == value) return;
  value = wanted;
  Show();
  if (tell) Changed.Raise(value);
}

// The value spans only the part that the handle leaves free: size 0.25 at value 0.5 reaches from
// 0.375 to 0.625.
void Scrollbar::Show() { Span(handle, direction, value * (1 - size), value * (1 - size) + size); }

void Scrollbar::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  float at = PartAt(TrackOf(*this, handle), direction, event.place), start = value * (1 - size);
  // A touch on the handle keeps its distance from the handle's start, so nothing jumps; a touch
  // beside it brings the middle under the finger.
  grip = at >= start && at <= start + size ? at - start : size / 2;
  OnDrag(event);
}

void Scrollbar::OnDrag(PointerEvent& event) {
  // A handle as long as the track has nowhere to go, and the division below would be by zero.
  if (IsInteractable() && size < 1)
    Set((PartAt(TrackOf(*this, handle), direction, event.place) - grip) / (1 - size), true);
}

}  // namespace engine
