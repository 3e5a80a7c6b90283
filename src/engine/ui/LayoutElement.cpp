/*
 * Lets an object state its wishes by hand, and lets another take on the size that its own
 * components ask for. Both only mark their host when a setting changes; the sizes follow when the
 * layout runs.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/ui/Graphic.h"

namespace engine {
namespace {
const Component::Known<LayoutElement> element;
const Component::Known<ContentSizeFitter> fitter;
}  // namespace

// The pairs are read before this body, and each serves as the fallback here: "min" [100, 40] with
// "minWidth" 60 gives 60 by 40.
LayoutElement::LayoutElement() {
  min.x = field("minWidth", min.x);
  min.y = field("minHeight", min.y);
  preferred.x = field("preferredWidth", preferred.x);
  preferred.y = field("preferredHeight", preferred.y);
  flexible.x = field("flexibleWidth", flexible.x);
  flexible.y = field("flexibleHeight", flexible.y);
}

SizeHint LayoutElement::GetSizeHint(Axis axis) const {
  if (axis == Axis::Horizontal) return {min.x, preferred.x, flexible.x};
  return {min.y, preferred.y, flexible.y};
}

bool LayoutElement::InsistsOn(Axis axis, Axis) const {
  SizeHint hint = GetSizeHint(axis);
  if (hint.min >= 0 || hint.preferred >= 0 || hint.flexible >= 0) return true;
  return Host()->ChildCount() == 0 && !Get<Graphic>();  // only a gap: it has no size of its own to keep
}

void ContentSizeFitter::SetFit(Fit horizontally, Fit vertically) {
  if (horizontal == horizontally && vertical == vertically) return;
  horizontal = horizontally;
  vertical = vertically;
  layout::Mark(Host());
}

// Needs the wishes of this axis to be calculated already. If nothing on the host has a wish, the
// length becomes 0.
void ContentSizeFitter::Apply(Axis axis) {
  Fit fit = axis == Axis::Horizontal ? horizontal : vertical;
  if (fit == Fit::None) return;
  float length = fit == Fit::Min ? layout::MinSize(Host(), axis) : layout::PreferredSize(Host(), axis);
  Vec2 size = Host()->Size();
  (axis == Axis::Horizontal ? size.x : size.y) = length;
  Host()->SetSize(size);
}

}  // namespace engine
