/*
 * Queues touches, scrolls and keys as they come in and turns them into calls on components once a
 * frame. Press, Move, Tap, Drag and their like only append to waiting; OnInput works through it up
 * to the next Pause and hands each entry to Take, which updates the pointer and calls the
 * handlers. TakePress settles who gets the press, the click and the drag, TakeMove may turn the
 * press into a drag, and TakeRelease ends either. Taker finds the nearest listener upwards, and
 * Tell calls the active components with that interface on one object.
 */
#include "engine/ui/Touch.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {

// The nearest component, from the object upwards, that takes this kind of event.
template <class T> T* Taker(const Object* object) {
  for (; object; object = object->Parent())
    for (size_t i = 0; Component* component = object->ComponentAt(i); ++i) {
      T* one = component->IsActive() ? dynamic_cast<T*>(component) : nullptr;
      // An interface with a Takes function can decline, and the search goes on past it; for other
      // interfaces this check isn't compiled.
      if constexpr (requires { one->Takes(); }) {
        if (one && !one->Takes()) continue;
      }
      if (one) return one;
    }
  return nullptr;
}

template <class T> Object* TakerObject(const Object* object) {
  auto* taker = dynamic_cast<Component*>(Taker<T>(object));
  return taker ? taker->Host() : nullptr;
}

// Calls a function of every component of an object that has the interface `T`.
template <class T, class... Args>
void Tell(Object* object, void (T::*call)(Args...), std::type_identity_t<Args>... args) {
  // Lets callers pass on the result of TakerObject, which may be null, without a check.
  if (!object) return;
  for (Component* component : object->Components())
    if (T* one = !component->IsGone() && component->IsActive() ? dynamic_cast<T*>(component) : nullptr)
      Guarded("touch on " + object->Name(), [&] { (one->*call)(args...); });
}

// Seconds that a finger stays down without dragging before it counts as a hold.
constexpr double holdTime = 0.6;

// A finger is broader than many a button: where nothing below it takes a tap, the nearest one within its breadth does.
constexpr float fingerBreadth = 81;  // canvas units; 44 points on a phone

// A larger one is hit or missed: beside a round button that costs money lies nothing.
bool IsWithinReach(const Object& button, Vec2 place) {
  Area area = button.LocalArea();
  // Half of what is missing goes to each side: a button of 60 by 100 gets 10.5 more on the left
  // and right, and nothing above and below.
  Vec2 more{std::max(0.0f, fingerBreadth - area.size.x) / 2, std::max(0.0f, fingerBreadth - area.size.y) / 2};
  if (more == Vec2()) return false;
  return Area{area.min - more, area.size + more * 2}.Contains(button.ToLocal(place));
}

Object* ClickTaker(const Object* touched, Vec2 place) {
  if (Object* taker = TakerObject<IPointerClick>(touched)) return taker;
  // The probes go out in rings of 8, 16, 24, 32 and 40 units, so the nearest ring with a fitting
  // button wins. The diagonals use 0.7 to lie about as far out as the rest.
  constexpr std::array ways{Vec2{0, 1},       Vec2{0, -1},       Vec2{1, 0},        Vec2{-1, 0},
                            Vec2{0.7f, 0.7f}, Vec2{0.7f, -0.7f}, Vec2{-0.7f, 0.7f}, Vec2{-0.7f, -0.7f}};
  for (float distance = 8; distance < fingerBreadth / 2; distance += 8)
    for (Vec2 way : ways) {
      Graphic* near = Stage::Current().At(place + way * distance);
      Object* taker = near ? TakerObject<IPointerClick>(near->Host()) : nullptr;
      if (taker && IsWithinReach(*taker, place)) return taker;
    }
  return nullptr;
}

// On a button: a tap there leaves the selection to whoever has it, as the key of a keypad does to the field.
struct LeavesSelection : Component {};
const Component::Known<LeavesSelection> leavesSelection;

Ref<Object> asleep;  // what the finger came down on while it took no taps

bool IsAsleep(const Object* button) {
  auto* control = button ? button->Get<Selectable>() : nullptr;
  return control && !control->IsInteractable();
}

// A list leaves what goes across its way to whoever takes drags above it: a carousel turns under a list as well.
Object* DragTaker(Object* pressed, Vec2 way) {
  // A pull of (30, 5) on a list that only scrolls vertically goes to the next taker of drags
  // above, which is asked in the same way. If there is none, the list keeps the drag.
  auto* list = pressed->Get<ScrollView>();
  bool isAcross = list && !(std::abs(way.x) > std::abs(way.y) ? list->horizontal : list->vertical);
  Object* above = isAcross ? TakerObject<IDrag>(pressed->Parent()) : nullptr;
  return above ? DragTaker(above, way) : pressed;
}

}  // namespace

Touch::Touch() { World::Current().Input.Subscribe(this, &Touch::OnInput); }
Touch& Touch::Current() { return World::Current().Service<Touch>(); }

// ---- what happens outside

void Touch::Press(Vec2 place) { waiting.push_back({Happening::Kind::Press, place}); }
void Touch::Move(Vec2 place) {
  // Moves in a row become one with the last place, so a frame doesn't repeat the work for each. A
  // press or release between them keeps its turn.
  if (!waiting.empty() && waiting.back().kind == Happening::Kind::Move) waiting.back().place = place;
  else waiting.push_back({Happening::Kind::Move, place});
}
void Touch::Release(Vec2 place) { waiting.push_back({Happening::Kind::Release, place}); }
void Touch::Scroll(Vec2 place, Vec2 notches) { waiting.push_back({Happening::Kind::Scroll, place, notches}); }
void Touch::KeyDown(KeyPress key) { waiting.push_back({Happening::Kind::KeyDown, {}, {}, std::move(key)}); }
void Touch::KeyUp(std::string key) { waiting.push_back({Happening::Kind::KeyUp, {}, {}, {std::move(key)}}); }
// The words travel in the first member of the key, where Take reads them for OnTyped.
void Touch::Type(std::string text) { waiting.push_back({Happening::Kind::Type, {}, {}, {std::move(text)}}); }
void Touch::Cancel() { waiting.push_back({Happening::Kind::Cancel}); }

void Touch::Tap(const Object* object) {
  if (!object) return;
  // No place is given: Take asks for the object's center as each entry comes up, so the tap
  // follows an object that moves. The Pause puts press and release into separate frames.
  waiting.push_back({Happening::Kind::Press, {}, {}, {}, const_cast<Object*>(object)});
  waiting.push_back({Happening::Kind::Pause});
  waiting.push_back({Happening::Kind::Release, {}, {}, {}, const_cast<Object*>(object)});
}

void Touch::Tap(Vec2 place) {
  Press(place);
  waiting.push_back({Happening::Kind::Pause});
  Release(place);
}

void Touch::Drag(Vec2 from, Vec2 to, float seconds) {
  Press(from);
  // One move for each frame at 60 a second: 0.5 seconds make 30 steps, and the shortest drag has
  // 2.
  int steps = std::max(2, static_cast<int>(std::lround(seconds * 60)));
  for (int i = 1; i <= steps; ++i) {
    waiting.push_back({Happening::Kind::Pause});
    waiting.push_back({Happening::Kind::Move, Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps))});
  }
  waiting.push_back({Happening::Kind::Pause});
  Release(to);
}

void Touch::Drag(const Object* object, Vec2 by, float seconds) {
  if (object) Drag(object->WorldCenter(), object->WorldCenter() + by, seconds);
}

// ---- one frame

void Touch::OnInput() {
  pressedNow = releasedNow = false;
  keysPressed.clear();
  keysReleased.clear();
  pointer.delta = {};
  while (!waiting.empty()) {
    Happening happening = std::move(waiting.front());
    waiting.pop_front();
    // What stands behind the Pause waits for the next frame.
    if (happening.kind == Happening::Kind::Pause) break;
    Take(happening);
  }
  // held is set even if nobody takes the hold, so the question comes up once for each press.
  if (down && !held && !pointer.dragging && Time().real - pointer.pressTime >= holdTime) {
    held = true;
    if (Object* taker = TakerObject<IPointerHold>(pointer.touched)) Tell(taker, &IPointerHold::OnPointerHold, pointer);
  }
}

void Touch::Take(Happening& happening) {
  Object* wanted = happening.wanted;
  Vec2 place = wanted ? wanted->WorldCenter() : happening.place;
  // Relies on the order of the enumerators: the kinds with a place must not come after Scroll.
  if (happening.kind <= Happening::Kind::Scroll) {
    pointer.delta = place - pointer.place;
    pointer.place = place;
  }
  switch (happening.kind) {
    case Happening::Kind::Press:
      TakePress();
      if (wanted) TellMissed(wanted);
      break;
    case Happening::Kind::Move:
      TakeMove();
      break;
    case Happening::Kind::Release:
      TakeRelease();
      break;
    case Happening::Kind::Scroll: {
      pointer.scroll = happening.scroll;
      Graphic* graphic = Stage::Current().At(place);
      if (graphic) Tell(TakerObject<IPointerScroll>(graphic->Host()), &IPointerScroll::OnPointerScroll, pointer);
      pointer.scroll = {};
      break;
    }
    case Happening::Kind::KeyDown:
      TakeKey(happening.key);
      break;
    case Happening::Kind::KeyUp:  // it may have gone down elsewhere, as a part of a shortcut
      if (keysDown.erase(happening.key.key) > 0) keysReleased.insert(happening.key.key);
      break;
    case Happening::Kind::Type:
      Tell(selected.Get(), &ITyping::OnTyped, happening.key.key);
      break;
    case Happening::Kind::Cancel:
      // Cleared before TakeRelease, which then ends the press and any drag without a click.
      clicked = nullptr;
      pointer.place = pointer.pressPlace;  // a drag that was lost has led nowhere
      if (down) TakeRelease();
      keysDown.clear();
      keysReleased.clear();
      Hover(nullptr);
      break;
    case Happening::Kind::Pause:
      break;
  }
}

// A key that is held repeats, for whoever it was meant for as it went down.
void Touch::TakeKey(const KeyPress& press) {
  // The insertion succeeds only as the key goes down, not when it repeats. Repeats skip KeyComes
  // and keep to its first answer, remembered in keysTaken.
  if (keysDown.insert(press.key).second) {
    keysPressed.insert(press.key);
    NoteTap(keyboard);
    bool isTaken = false;
    KeyComes.Raise(press, isTaken);
    if (isTaken) keysTaken.insert(press.key);
    else keysTaken.erase(press.key);
  }
  if (!keysTaken.contains(press.key)) Tell(selected.Get(), &ITyping::OnKey, press);
}

void Touch::TakePress() {
  if (down) return;  // another finger
  down = pressedNow = true;
  held = false;
  Graphic* graphic = Stage::Current().At(pointer.place);
  Object* touched = graphic ? graphic->Host() : nullptr;
  pointer.touched = pressedOn = touched;
  pointer.pressPlace = pointer.place;
  pointer.pressTime = Time().real;
  pointer.dragging = false;
  Hover(touched);
  const Object* selects = TakerObject<ISelect>(touched);
  clicked = ClickTaker(touched, pointer.place);
  const bool isHeld = Settling::HoldsTap(clicked, pointer.place);  // it leaves him writing in what has just come
  if (!isHeld && selects != selected.Get() && !(selects && selects->Get<LeavesSelection>())) Select(nullptr);
  // True where the button was found by reach and not by a direct hit; the press then goes to that
  // button instead of to what lies under the finger.
  bool isBeside = clicked && !(touched && touched->IsBelow(clicked));
  Object* taker = TakerObject<IPointerDown>(isBeside ? clicked.Get() : touched);
  // A tap that is held back reaches neither OnPointerDown nor the click, but a drag can still
  // start from it.
  if (isHeld) clicked = taker = nullptr;
  asleep = IsAsleep(clicked) ? clicked.Get() : nullptr;
  // Remembers who is to get OnPointerUp; where nobody takes the press, that is the object to be
  // clicked.
  pointer.pressed = taker ? taker : clicked.Get();
  pointer.dragged = TakerObject<IDrag>(touched);
  Tell(taker, &IPointerDown::OnPointerDown, pointer);
  Tell(pointer.dragged.Get(), &IDrag::OnPressForDrag, pointer);
  NoteTap(pointer.place);
}

void Touch::NoteTap(Vec2 place) {
  constexpr size_t enough = 100;
  taps.push_back({place, Time().real});
  if (taps.size() > enough) taps.pop_front();
}

// Goes back from now through the taps, as long as each is near the place and less than pause
// before the next, and is true once this chain reaches back beyond since. With now 10, since 9 and
// pause 0.5, taps at 9.7, 9.3 and 8.9 give true; after 9.7, one at 9.1 breaks the chain.
bool Touch::GoesOn(Vec2 place, double since, double pause) const {
  constexpr float finger = 40;
  double next = Time().real;
  for (auto tap = taps.rbegin(); tap != taps.rend(); ++tap) {
    if (next - tap->time >= pause || (tap->place - place).Length() > finger) return false;
    if (tap->time < since) return true;
    next = tap->time;
  }
  return false;
}

void Touch::TakeMove() {
  Graphic* graphic = Stage::Current().At(pointer.place);
  pointer.touched = graphic ? graphic->Host() : nullptr;
  Hover(pointer.touched);
  if (!down || !pointer.dragged) return;
  if (!pointer.dragging && (pointer.place - pointer.pressPlace).Length() >= dragDistance) {
    pointer.dragging = true;
    // The direction is judged once, as the drag begins, and the taker chosen then keeps the drag
    // until release.
    pointer.dragged = DragTaker(pointer.dragged, pointer.place - pointer.pressPlace);
    Tell(pointer.dragged.Get(), &IDrag::OnBeginDrag, pointer);
    // What was pressed is let go, unless it is what drags.
    if (pointer.pressed != pointer.dragged) {
      // Both are cleared after this call, so TakeRelease neither tells it again nor clicks it.
      Tell(pointer.pressed.Get(), &IPointerUp::OnPointerUp, pointer);
      pointer.pressed = nullptr;
      clicked = nullptr;
    }
  }
  if (pointer.dragging) Tell(pointer.dragged.Get(), &IDrag::OnDrag, pointer);
}

void Touch::TakeRelease() {
  // A release without a press does nothing, and handlers called below already find the finger up.
  if (!std::exchange(down, false)) return;
  releasedNow = true;
  Graphic* graphic = Stage::Current().At(pointer.place);
  pointer.touched = graphic ? graphic->Host() : nullptr;
  Tell(pointer.pressed.Get(), &IPointerUp::OnPointerUp, pointer);
  // A button that woke under the finger wasn't what he meant to tap.
  bool hasWoken = clicked && clicked == asleep && !IsAsleep(clicked);
  // The click counts only if the release leads to the same taker as the press. dragging must still
  // be set here, so it is cleared afterwards.
  if (clicked && !hasWoken && !pointer.dragging && ClickTaker(pointer.touched, pointer.place) == clicked.Get())
    Tell(clicked.Get(), &IPointerClick::OnPointerClick, pointer);
  if (std::exchange(pointer.dragging, false)) Tell(pointer.dragged.Get(), &IDrag::OnEndDrag, pointer);
  pointer.pressed = pointer.dragged = clicked = nullptr;
}

void Touch::Hover(Object* object) {
  std::vector<Ref<Object>> now;
  // The list holds the object and all its ancestors, so moving between two children of a panel
  // tells the panel neither exit nor enter.
  for (Object* at = object; at; at = at->Parent()) now.push_back(at);
  auto contains = [](const auto& list, const Object* one) {
    return std::any_of(list.begin(), list.end(), [&](const auto& entry) { return entry.Get() == one; });
  };
  // Replaced before anyone is told, so a handler that leads back here compares with the new list.
  auto before = std::exchange(entered, now);
  for (auto& one : before)
    if (one && !contains(now, one)) Tell(one.Get(), &IPointerExit::OnPointerExit, pointer);
  for (auto& one : now)
    if (one && !contains(before, one)) Tell(one.Get(), &IPointerEnter::OnPointerEnter, pointer);
}

void Touch::TellMissed(const Object* wanted) {
  Object* touched = pointer.touched;
  // Reaching a part of the wanted object, or something that contains it, isn't a miss.
  if (touched && (touched->IsBelow(wanted) || wanted->IsBelow(touched))) return;
  std::string text = "a tap on " + wanted->Path() + " reached " + (touched ? touched->Path() : "nothing");
  MQLogger::LogWarning(text);
  Missed.Raise(text);
}

// ---- now

bool Touch::WasKeyPressed(std::string_view key) const { return keysPressed.contains(key); }
bool Touch::WasKeyReleased(std::string_view key) const { return keysReleased.contains(key); }

void Touch::Select(Object* object) {
  if (selected.Get() == object || (object && object->Get<LeavesSelection>())) return;
  Ref<Object> before = std::exchange(selected, object);
  keysTaken.insert(keysDown.begin(), keysDown.end());  // a bank's page mustn't hear the Enter that has opened it
  Tell(before.Get(), &ISelect::OnDeselect);
  // OnDeselect may have selected something else, and then this object must not hear that it is
  // selected.
  if (selected.Get() == object) Tell(object, &ISelect::OnSelect);
}

}  // namespace engine
