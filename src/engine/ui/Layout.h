#pragma once
#include <algorithm>

#include "engine/scene/Component.h"

namespace engine {

enum class Axis { Horizontal, Vertical };

// The length that something asks for. Below 0: no wish.
struct SizeHint {
  float min = -1, preferred = -1, flexible = -1;
};

// Components that say how large their object should be: texts, pictures, groups, LayoutElement. If an object has
// several, the one with the highest priority decides.
struct ILayoutElement {
  virtual ~ILayoutElement() = default;
  virtual SizeHint GetSizeHint(Axis axis) const = 0;
  virtual int LayoutPriority() const { return 0; }
  virtual bool IgnoresLayout() const { return false; }  // its object is no child to the group above
  // True if a group shall set the size of this object. The others keep their size, unless the group says "control".
  virtual bool InsistsOn(Axis axis, Axis groupAxis) const { return false; }
};

// Components that size and place rectangles. First every one below a changed rectangle calculates its wish, children
// before parents; then each places, parents before children; once for the widths and once for the heights.
struct ILayoutController {
  virtual ~ILayoutController() = default;
  virtual void CalculateLayoutInputHorizontal() {}
  virtual void CalculateLayoutInputVertical() {}
  virtual void SetLayoutHorizontal() = 0;
  virtual void SetLayoutVertical() = 0;
};

namespace layout {

// Only what changed is laid out, in the Layout phase of the frame. Changes of children and sizes are noticed; what only
// changes a wish says so here.
void Mark(Object* object);

void Rebuild(Object* object);                 // at once: sizes can be read right after
void Refresh(const Object* below = nullptr);  // at once, but only what has changed; nullptr: everywhere

// What the components of an object ask for together.
SizeHint SizeHintOf(const Object* object, Axis axis);
inline float MinSize(const Object* object, Axis axis) { return std::max(0.0f, SizeHintOf(object, axis).min); }
inline float PreferredSize(const Object* object, Axis axis) {
  SizeHint hint = SizeHintOf(object, axis);
  return std::max({0.0f, hint.min, hint.preferred});
}

}  // namespace layout
}  // namespace engine
