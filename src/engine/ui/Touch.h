#pragma once
#include <deque>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Object.h"
#include "engine/ui/Pointer.h"

namespace engine {

// Fingers, mouse and keys. The window loop and tests hand in what happens; once a frame, before anything else, it
// reaches the components. Only the first finger counts.
class Touch : public Owner {
 public:
  Touch();
  static Touch& Current();  // of the current world

  // ---- what happens outside
  void Press(Vec2 place);
  void Move(Vec2 place);
  void Release(Vec2 place);
  void Scroll(Vec2 place, Vec2 notches);
  void KeyDown(KeyPress key);
  void KeyUp(std::string key);
  void Type(std::string text);
  void Cancel();  // the app lost the finger: no click, drags end

  // ---- for tests and programs: taps and drags that take the same road
  void Tap(const Object* object);  // its centre: press in the next frame, release in the one after
  void Tap(Vec2 place);
  void Drag(Vec2 from, Vec2 to, float seconds = 0.2f);
  void Drag(const Object* object, Vec2 by, float seconds = 0.2f);
  Event<std::string> Missed;  // a tap on an object reached another one, or none: says which

  // ---- now
  bool IsPressed() const { return down; }
  bool WasPressed() const { return pressedNow; }  // in this frame, anywhere
  bool WasReleased() const { return releasedNow; }
  Vec2 Place() const { return pointer.place; }
  // Where the last press was, and what lay there: by the end of a slow frame the finger may be elsewhere.
  Vec2 PressPlace() const { return pointer.pressPlace; }
  const Object* PressedOn() const { return pressedOn; }
  static constexpr Vec2 keyboard{-1e6f, 0};  // the place of all that a key taps
  // Whether a tap there and now would go on a row that began before `since`, on the real clock: with less than `pause`
  // seconds between two of them he hasn't looked at what has come meanwhile.
  bool GoesOn(Vec2 place, double since, double pause) const;
  bool WasKeyPressed(std::string_view key) const;  // in this frame
  bool WasAnyKeyPressed() const { return !keysPressed.empty(); }
  bool WasKeyReleased(std::string_view key) const;

  // A key goes down, and the selected object hasn't heard of it yet. Whoever has used the key sets `isTaken`.
  Event<const KeyPress&, bool&> KeyComes;

  Object* Selected() const { return selected; }
  void Select(Object* object);  // nullptr: clears the selection

  float dragDistance = 10;  // canvas units

 private:
  struct Happening {
    enum class Kind { Press, Move, Release, Scroll, KeyDown, KeyUp, Type, Cancel, Pause } kind;
    Vec2 place, scroll;
    KeyPress key;
    Ref<Object> wanted;  // that a test meant
  };
  void OnInput();
  void Take(Happening& happening);
  void TakeKey(const KeyPress& press);
  void TakePress();
  void TakeMove();
  void TakeRelease();
  void NoteTap(Vec2 place);
  void Hover(Object* object);
  void TellMissed(const Object* wanted);

  std::deque<Happening> waiting;
  PointerEvent pointer;
  struct Moment {
    Vec2 place;
    double time;
  };
  std::deque<Moment> taps;  // the last ones
  bool down = false, pressedNow = false, releasedNow = false, held = false;
  Ref<Object> clicked, over, selected, pressedOn;
  std::vector<Ref<Object>> entered;
  std::set<std::string, std::less<>> keysDown, keysPressed, keysReleased, keysTaken;
};

}  // namespace engine
