/*
 * Holds what companions of buttons do when a state changes: a label takes another colour while its
 * button can't be pressed, extra graphics take the tint of the main one, and a tap is passed on.
 * ShowReady works without a component and sets text and interactability together.
 */
#include "shell/widgets/ButtonStates.h"

#include "engine/motion/Tween.h"
#include "services/theme/ColorThemeManager.h"

namespace shell {
namespace {
const Component::Known<SleepingLetters> letters;
const Component::Known<ButtonWithGroupTint> groupTint;
const Component::Known<CloseButtonRepeater> repeater;
}  // namespace

void ShowReady(Button* button, const std::string& does, const std::string& missing) {
  button->SetInteractable(missing.empty());
  if (auto* label = button->GetBelow<Text>(Inactive::Include)) label->SetText(missing.empty() ? does : missing);
}

// ---- the enabled and the disabled look

void SleepingLetters::OnFrame() {
  Component::OnFrame();  // once
  isComplete = true;
  OnInteractableChanged();
}

void SleepingLetters::OnInteractableChanged() {
  const auto* button = Ref(Host()->Parent())->Get<Button>();
  // `awake` is filled just while the label sleeps. A button that can't be pressed with `awake`
  // empty (false and false), or one that can with it filled, needs a change; otherwise the label
  // already fits, and a repeated call can't store the sleeping colour as its own.
  if (!isComplete || !button || button->IsInteractable() != awake.has_value()) return;
  if (awake) return Need<Text>()->SetColor(*std::exchange(awake, {}));
  // Stored before OnTheme, which paints only when `awake` is filled and falls back on it if the
  // look has no colour.
  awake = Need<Text>()->GetColor();
  OnTheme();
}

void SleepingLetters::OnTheme() {
  if (const core::ThemeLook* look = ColorThemeManager::Current().GetLook("asleep"); look && awake)
    Need<Text>()->SetColor(look->color.value_or(*awake));
}

void ButtonWithGroupTint::OnLateFrame() {
  // Copied in each late frame, so the extra graphics also follow a tint that is still changing.
  for (const auto& graphic : extraTargetGraphics)
    if (graphic && Target()) graphic->SetTint(Target()->GetTint());
}

// ---- toggles and labels

void CloseButtonRepeater::OnStart() {
  if (auto* own = Get<Button>()) own->Clicked.Subscribe(this, &CloseButtonRepeater::OnClick);
}

void CloseButtonRepeater::OnClick() {
  if (buttonToRepeat) buttonToRepeat->Clicked.Raise();
}

}  // namespace shell
