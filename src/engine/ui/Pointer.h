#pragma once
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {

class Object;

// What a finger, or the mouse with its first button, does. Places are canvas units of the screen (Object::ToLocal leads
// into an object's own space).
struct PointerEvent {
  Vec2 place, delta, pressPlace;
  Vec2 scroll;            // of the wheel, in notches; y above 0: away from the player
  double pressTime = 0;   // on the real clock
  bool dragging = false;  // since it left the place where it was pressed
  Ref<Object> touched;    // on top at this place
  Ref<Object> pressed;    // that took the press
  Ref<Object> dragged;    // that takes the drag
};

// A component takes a kind of event by implementing its interface. What is touched is asked first, then its parents:
// the nearest one that takes this kind gets it. A drag begins beyond a small distance, and then there is no click.
struct IPointerDown {
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp {
  virtual ~IPointerUp() = default;
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClick {
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
// Half a second, still.
struct IPointerHold {
  virtual ~IPointerHold() = default;
  virtual void OnPointerHold(PointerEvent& event) = 0;
};
struct IPointerScroll {
  virtual ~IPointerScroll() = default;
  virtual bool Takes() const { return true; }  // false: leaves it to those above
  virtual void OnPointerScroll(PointerEvent& event) = 0;
};
// Everything from what is touched up to the top is entered and left.
struct IPointerEnter {
  virtual ~IPointerEnter() = default;
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
  virtual ~IPointerExit() = default;
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
// One component gets the whole drag.
struct IDrag {
  virtual ~IDrag() = default;
  virtual bool Takes() const { return true; }          // false: leaves it to those above
  virtual void OnPressForDrag(PointerEvent& event) {}  // a finger came down: a drag may follow
  virtual void OnBeginDrag(PointerEvent& event) {}
  virtual void OnDrag(PointerEvent& event) = 0;
  virtual void OnEndDrag(PointerEvent& event) {}
};

// For the one selected object.
struct ISelect {
  virtual ~ISelect() = default;
  virtual void OnSelect() {}
  virtual void OnDeselect() {}
};
struct ITyping {
  virtual ~ITyping() = default;
  virtual void OnTyped(const std::string& text) = 0;
  virtual void OnKey(const struct KeyPress& key) {}
};

struct KeyPress {
  std::string key;  // "Escape", "Return", "Left", "A"
  bool shift = false, control = false;
};

}  // namespace engine
