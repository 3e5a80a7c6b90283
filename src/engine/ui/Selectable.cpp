/*
 * Boils the control's own flag, its waits, the groups above and the pointer events down to one
 * state and shows it on a graphic. The handlers set a flag and call ShowState, which drops
 * repeats, hands a new state to DoTransition and tells the followers below when the control falls
 * asleep or wakes.
 */
#include "engine/ui/Selectable.h"

#include "engine/device/Display.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/IFollowsControl.h"
#include "engine/ui/Image.h"
#include "engine/ui/Touch.h"

namespace engine {

void Selectable::OnCreate() {
  if (!target) target = Get<Graphic>();
}

void Selectable::OnEnable() {
  ShowState(true);
  // Another arrangement gives it another size: a press shrinks it from there.
  if (transition == Transition::Scale) Display::Shared().Changed.Subscribe(this, [this] { ownScale.reset(); });
}

void Selectable::OnDisable() {
  Display::Shared().Changed.Drop(this);
  // Cleared here, so that a control switched off under a finger does not come back pressed.
  inside = pressed = selected = false;
  if (Touch::Current().Selected() == Host()) Touch::Current().Select(nullptr);
}

void Selectable::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  if (!on && Touch::Current().Selected() == Host()) Touch::Current().Select(nullptr);
  ShowState();
}

bool Selectable::IsInteractable() const { return interactable && !waits && CanvasGroup::Interactable(Host()); }

void Selectable::SetLoading(bool on) {
  // A count, so overlapping waits add up: two calls with true need two with false before the
  // control wakes.
  waits += on ? 1 : -1;
  ShowState();
}

// The order is the precedence: a sleeping control shows Disabled even with a finger on it,
// although `pressed` is still recorded.
Selectable::State Selectable::CurrentState() const {
  if (!IsInteractable()) return State::Disabled;
  if (pressed) return State::Pressed;
  if (selected) return State::Selected;
  return inside ? State::Highlighted : State::Normal;
}

void Selectable::SetTarget(Graphic* graphic) {
  target = graphic;
  ShowState(true);
}

void Selectable::SetColors(const ColorBlock& value) {
  colors = value;
  ShowState(true);
}

void Selectable::Select() { Touch::Current().Select(Host()); }

void Selectable::OnPointerDown(PointerEvent&) {
  if (IsInteractable()) Select();
  pressed = true;
  ShowState();
}

void Selectable::OnPointerUp(PointerEvent&) {
  pressed = false;
  ShowState();
}

void Selectable::OnPointerEnter(PointerEvent&) {
  inside = true;
  ShowState();
}

void Selectable::OnPointerExit(PointerEvent&) {
  inside = false;
  ShowState();
}

void Selectable::OnSelect() {
  selected = true;
  ShowState();
}

void Selectable::OnDeselect() {
  selected = false;
  ShowState();
}

void Selectable::ShowState(bool instant) {
  if (!IsActive()) return;
  const State state = CurrentState();
  // `instant` goes through with an unchanged state, too, because the colours or the target may be
  // new.
  if (shown == state && !instant) return;
  // Before the first call nothing was shown, which counts as awake: then followers hear of it only
  // if the control starts out disabled.
  const bool slept = std::exchange(shown, state) == State::Disabled;
  DoTransition(state, instant);
  if (slept == (state == State::Disabled)) return;
  for (auto* one : GetAllBelow<IFollowsControl>(Inactive::Include)) one->OnInteractableChanged();
}

void Selectable::ShowPicture(State state) {
  Image* image = dynamic_cast<Image*>(target.Get());
  if (!image) return;
  const std::string none;
  // Indexed by State, so the order must follow the enum.
  const std::string* names[] = {&none, &pictures.highlighted, &pictures.pressed, &pictures.selected,
                                &pictures.disabled};
  const std::string& name = *names[static_cast<int>(state)];
  if (name.empty()) {
    if (ownPicture) image->SetPicture(*std::exchange(ownPicture, {}));
    return;
  }
  // Kept only before the first replacement; otherwise going from highlighted to pressed would
  // store the highlighted picture as the own one.
  if (!ownPicture) ownPicture = image->GetPicture();
  image->SetPictureName(name);
}

void Selectable::DoTransition(State state, bool instant) {
  // A fade still running would go on writing its old colour or scale over the new state.
  tint.Kill();
  Graphic* graphic = target;
  if (transition == Transition::Color && graphic) {
    const Color wanted[] = {colors.normal, colors.highlighted, colors.pressed, colors.selected, colors.disabled};
    Color to = wanted[static_cast<int>(state)], from = graphic->GetTint();
    // A finger is answered within the frame; letting go may take its time.
    if (instant || state == State::Pressed || colors.fadeDuration <= 0 || from == to) return graphic->SetTint(to);
    tint = TweenValue(this, 0, 1, colors.fadeDuration, [this, from, to](float part) {
             // Asks for the target at each step, as it may have been replaced or be gone before
             // the fade ends.
             if (Graphic* one = target) one->SetTint(Lerp(from, to, part));
           }).SetClock(TweenClock::Real);
  } else if (transition == Transition::Pictures) {
    ShowPicture(state);
  } else if (transition == Transition::Scale) {
    // Taken once and kept: read again during a press, 0.94 would become 0.88 with the next one.
    if (!ownScale) ownScale = Host()->Rect().scale;
    if (!pictures.disabled.empty()) ShowPicture(state);
    else if (graphic) graphic->SetTint(state == State::Disabled ? colors.disabled : Color{});
    Vec2 to = state == State::Pressed ? *ownScale * pressedScale : *ownScale;
    if (instant || state == State::Pressed) Host()->SetScale(to);
    else if (to != Host()->Rect().scale)
      tint = ScaleTo(Host(), to, 0.2f).SetEase(Ease::OutBack).SetClock(TweenClock::Real);
  }
}

}  // namespace engine
