/*
 * Paints buttons, toggles and pictures by their state, and in the theme followers also by day or
 * night. An event, a frame check or a theme change updates the stored state, and one painting
 * method then works out the whole look from it. ButtonInteractableSwitcherLight gets its state
 * from its own frame check or from MarquellButton, which calls SetState when its state changes.
 * The kept highlight is shared by all ButtonIconSwitcherOnHighlight objects.
 */
#include "shell/spare/ButtonLooks.h"

#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Action.h"

namespace shell {
namespace {
const Component::Known<ButtonInteractableSwitcherLight> light;
const Component::Known<MarquellButton> marquell;
const Component::Known<ButtonInteractableSwitcher> outlines;
const Component::Known<ButtonIconSwitcherOnHighlight> icons;
const Component::Known<ButtonTriggeretOnHighlighted> growing;
const Component::Known<ToggleController> toggle;
const Component::Known<AlphaSwitcher> alpha;
const Component::Known<FauxButton> faux;
// OnPointerExit has two overloads, and the cast picks the one without an event.
const Action::Known exit("OnPointerExit", static_cast<void (ButtonIconSwitcherOnHighlight::*)()>(
                                              &ButtonIconSwitcherOnHighlight::OnPointerExit));
}  // namespace

void ButtonInteractableSwitcherLight::Capture() {
  // Runs once only. A second reading while the button is disabled would take the disabled colour
  // and picture for the normal ones.
  if (std::exchange(visualsCaptured, true)) return;
  if (!btnPointer) btnPointer = Get<Button>();
  // The search replaces a textObj set in the data. It takes the first text whose own object is
  // active, and leaves null if there is none.
  if (autoFindText) {
    textObj = nullptr;
    for (Text* text : GetAllBelow<Text>(Inactive::Include))
      if (!textObj && text->Host()->IsActive()) textObj = text;
  }
  if (textObj) enableColor = textObj->GetColor();
  if (imagePointer) enabledSprite = imagePointer->GetPicture();
}

void ButtonInteractableSwitcherLight::OnStart() {
  // The normal look and the present state are read before the base class starts, so that a theme
  // painted from then on has real values to use.
  Capture();
  if (btnPointer) prevState = btnPointer->IsInteractable();
  ThemeFollower::OnStart();
}

void ButtonInteractableSwitcherLight::OnFrame() {
  // The state differs from prevState here, so its opposite is the new state.
  if (needUpdate && btnPointer && btnPointer->IsInteractable() != prevState) SetState(!prevState);
}

void ButtonInteractableSwitcherLight::SetState(bool enabled) {
  Capture();
  prevState = enabled;
  Show();
}

void ButtonInteractableSwitcherLight::Show() {
  Paint(textObj, prevState ? enableColor : IsNight() ? disabledColorNight : disabledColor);
  const std::string& disabled = IsNight() ? disabledSpriteNight : disabledSprite;
  // With no picture named for the present theme, the image is left alone in both states and only
  // the text changes.
  if (!imagePointer || disabled.empty()) return;
  if (prevState) imagePointer->SetPicture(enabledSprite);
  else imagePointer->SetPictureName(disabled);
}

void ButtonInteractableSwitcherLight::OnPointerDown() { MQLogger::Log(Host()->Name() + " Was Clicked."); }

void MarquellButton::OnCreate() {
  Button::OnCreate();
  switcher = Get<ButtonInteractableSwitcherLight>();
  previousState = EffectiveInteractable();
  // The switcher may not have started yet; SetState captures the normal look itself before it
  // paints.
  if (switcher) switcher->SetState(previousState);
}

void MarquellButton::CheckInteractable() {
  if (!switcher) switcher = Get<ButtonInteractableSwitcherLight>();
  // The exchange stores the new state and compares the old one with it, so the switcher is called
  // only on a real change.
  if (switcher && std::exchange(previousState, EffectiveInteractable()) != EffectiveInteractable())
    switcher->SetState(previousState);
}

void MarquellButton::OnGroupsChanged() {
  CheckInteractable();
  Button::OnGroupsChanged();
}

void MarquellButton::DoTransition(State state, bool instant) {
  // Must be read before CheckInteractable, which overwrites previousState.
  bool wasInteractable = previousState;
  CheckInteractable();
  // The base class gets Normal in place of Disabled, as the switcher paints the disabled look.
  // Going into or out of the disabled state is instant, so no fade runs across the switcher's
  // colours.
  Button::DoTransition(state == State::Disabled ? State::Normal : state,
                       instant || !wasInteractable || state == State::Disabled);
  if (state == State::Disabled && Target()) Target()->SetTint({});
}

void ButtonInteractableSwitcher::OnFrame() { Show(); }

void ButtonInteractableSwitcher::Show() {
  auto* button = Get<Button>();
  // prevState is empty at first and an empty optional equals neither true nor false, so the first
  // call always paints. Later frames return here until the switch changes.
  if (!button || prevState == button->IsSwitchedOn()) return;
  prevState = button->IsSwitchedOn();
  for (const auto& one : outlines) {
    if (!one) continue;
    // The effect is read, changed and written back, so that its other settings stay as they are.
    Effect effect = one->GetEffect();
    effect.color = *prevState ? enabledOutlineColor : disabledOutlineColor;
    one->SetEffect(effect);
  }
}

void ButtonIconSwitcherOnHighlight::Show(bool highlighted) {
  // Stored so that OnTheme can repaint the same state in the other colours.
  isHighlighted = highlighted;
  bool night = IsNight();
  Color front =
      highlighted ? (night ? pointerEnterNight : pointerEnterColorDay) : (night ? pointerExitNight : pointerExitDay);
  Paint(icon, front);
  Paint(label, front);
  Paint(additionalLabel, front);
  for (const auto& one : additionalIcons) Paint(one, front);
  Paint(background, highlighted ? (night ? buttonSelectedNight : buttonSelectedDay)
                                : (night ? buttonNormalNight : buttonNormalDay));
}

void ButtonIconSwitcherOnHighlight::OnPointerEnter(PointerEvent&) {
  // The kept button is already lit and has to stay so when the pointer leaves; both pointer events
  // skip it.
  if (!IsKept()) Show(true);
}

void ButtonIconSwitcherOnHighlight::OnPointerExit() {
  if (!IsKept()) Show(false);
}

void ButtonIconSwitcherOnHighlight::OnPointerClick(PointerEvent&) {
  if (!keepHighlight) return;
  ButtonIconSwitcherOnHighlight* before = selectedButton;
  selectedButton = this;
  // The one lit before goes dark, unless it is this one tapped again.
  if (before && before != this) before->Show(false);
  Show(true);
}

void ButtonIconSwitcherOnHighlight::ResetButtonState() {
  // Puts out whichever button is kept, not just this one. Called on a button without
  // keepHighlight, it does nothing.
  ButtonIconSwitcherOnHighlight* kept = keepHighlight ? selectedButton.Get() : nullptr;
  if (!kept) return;
  selectedButton = nullptr;
  kept->Show(false);
}

void ButtonTriggeretOnHighlighted::Scale(Vec2 to) {
  if (!triggeredImage) return;
  // A quick enter and exit would otherwise leave two tweens pulling the scale in different
  // directions.
  KillTweens(triggeredImage);
  ScaleTo(triggeredImage, to, durationScale);
}

void ToggleController::OnStart() {
  if (auto* own = Get<Toggle>()) own->Changed.Subscribe(this, &ToggleController::OnChanged);
  ThemeFollower::OnStart();
}

void ToggleController::OnTheme() {
  // The toggle is asked anew each time, so the same method serves value and theme changes. Without
  // a toggle the label gets the normal colours.
  auto* own = Get<Toggle>();
  bool on = own && own->IsOn();
  Color color = on ? (IsNight() ? selectedTextColorNight : selectedTextColor)
                   : (IsNight() ? normalTextColorNight : normalTextColorDay);
  Paint(textLabel, color);
  Paint(ImageLabel, color);
  if (useBoldForSelected && textLabel) textLabel->SetBold(on);
}

void AlphaSwitcher::OnTheme() {
  float wanted = IsNight() ? nightAlpha : dayAlpha;
  if (textLabel) {
    // Only the alpha is replaced; red, green and blue stay as another component may have set them.
    Color color = textLabel->GetColor();
    color.a = wanted;
    textLabel->SetColor(color);
  }
  if (image) image->SetAlpha(wanted);
}

void FauxButton::OnTheme() {
  const Color& normal = IsNight() ? nightNormalColor : dayNormalColor;
  const Color& hover = IsNight() ? nightHoverColor : dayHoverColor;
  // Pressed wins over hovered, and hovered over normal.
  Paint(image, isPressed ? (IsNight() ? nightPressedColor : dayPressedColor) : isHovered ? hover : normal);
}

}  // namespace shell
