#include "shell/widgets/ButtonStates.h"

#include "engine/motion/Tween.h"
#include "services/theme/ColorThemeManager.h"

namespace shell {
namespace {
const Component::Known<SleepingLetters> letters;
const Component::Known<ButtonWithGroupTint> groupTint;
const Component::Known<ButtonInteractableSwitcher> outlines;
const Component::Known<ButtonIconSwitcherOnHighlight> icons;
const Component::Known<ButtonTriggeretOnHighlighted> growing;
const Component::Known<ToggleController> toggle;
const Component::Known<AlphaSwitcher> alpha;
const Component::Known<FauxButton> faux;
const Component::Known<CloseButtonRepeater> repeater;
const Action::Known exit("OnPointerExit", static_cast<void (ButtonIconSwitcherOnHighlight::*)()>(
                                              &ButtonIconSwitcherOnHighlight::OnPointerExit));
}  // namespace

void ShowReady(Button* button, const std::string& does, const std::string& missing) {
  button->SetInteractable(missing.empty());
  if (auto* label = button->GetBelow<Text>(Inactive::Include)) label->SetText(missing.empty() ? does : missing);
}

// ---- while a button sleeps

void SleepingLetters::OnFrame() {
  auto* button = Host()->Parent()->Get<Button>();
  if (!button || button->IsInteractable() != awake.has_value()) return;
  if (awake) return Get<Text>()->SetColor(*std::exchange(awake, {}));
  awake = Get<Text>()->GetColor();
  OnTheme();
}

void SleepingLetters::OnTheme() {
  if (const core::ThemeLook* look = ColorThemeManager::Current().GetLook("asleep"); look && awake)
    Get<Text>()->SetColor(look->color.value_or(*awake));
}

void ButtonWithGroupTint::OnLateFrame() {
  for (const auto& graphic : extraTargetGraphics)
    if (graphic && Target()) graphic->SetTint(Target()->GetTint());
}

void ButtonInteractableSwitcher::OnFrame() { Show(); }

void ButtonInteractableSwitcher::Show() {
  auto* button = Get<Button>();
  if (!button || prevState == button->GetInteractable()) return;
  prevState = button->GetInteractable();
  for (const auto& one : outlines) {
    if (!one) continue;
    Effect effect = one->GetEffect();
    effect.color = *prevState ? enabledOutlineColor : disabledOutlineColor;
    one->SetEffect(effect);
  }
}

// ---- under the pointer

void ButtonIconSwitcherOnHighlight::Show(bool highlighted) {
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
  if (!IsKept()) Show(true);
}

void ButtonIconSwitcherOnHighlight::OnPointerExit() {
  if (!IsKept()) Show(false);
}

void ButtonIconSwitcherOnHighlight::OnPointerClick(PointerEvent&) {
  if (!keepHighlight) return;
  ButtonIconSwitcherOnHighlight* before = selectedButton;
  selectedButton = this;
  if (before && before != this) before->Show(false);
  Show(true);
}

void ButtonIconSwitcherOnHighlight::ResetButtonState() {
  ButtonIconSwitcherOnHighlight* kept = keepHighlight ? selectedButton.Get() : nullptr;
  if (!kept) return;
  selectedButton = nullptr;
  kept->Show(false);
}

void ButtonTriggeretOnHighlighted::Scale(Vec2 to) {
  if (!triggeredImage) return;
  KillTweens(triggeredImage);
  ScaleTo(triggeredImage, to, durationScale);
}

void FauxButton::OnTheme() {
  const Color& normal = IsNight() ? nightNormalColor : dayNormalColor;
  const Color& hover = IsNight() ? nightHoverColor : dayHoverColor;
  Paint(image, isPressed ? (IsNight() ? nightPressedColor : dayPressedColor) : isHovered ? hover : normal);
}

// ---- toggles and labels

void ToggleController::OnStart() {
  if (auto* own = Get<Toggle>()) own->Changed.Subscribe(this, &ToggleController::OnChanged);
  ThemeFollower::OnStart();
}

void ToggleController::OnTheme() {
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
    Color color = textLabel->GetColor();
    color.a = wanted;
    textLabel->SetColor(color);
  }
  if (image) image->SetAlpha(wanted);
}

void CloseButtonRepeater::OnStart() {
  if (auto* own = Get<Button>()) own->Clicked.Subscribe(this, &CloseButtonRepeater::OnClick);
}

void CloseButtonRepeater::OnClick() {
  if (buttonToRepeat) buttonToRepeat->Clicked.Raise();
}

}  // namespace shell
