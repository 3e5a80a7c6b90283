#include "play/panel/HudPopups.h"

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "play/panel/OneNumberTimer.h"
#include "play/panel/SettingInGamePopup.h"
#include "play/panel/ShowHidePanelButton.h"

namespace play {
namespace {
const Component::Known<AutospinsContinueTooltip> continueTooltip;
const Component::Known<ShowHideSelectPanel> selectPanel;
const Component::Known<ShowHideSettingsPanel> settingsPanel;
}  // namespace

HudPopup::HudPopup() = default;

void HudPopup::Init() {
  if (missClickButton) missClickButton->Clicked.Subscribe(this, &HudPopup::HidePanel);
  EnableCatcher(false);
  if (!panel) return;
  panel->Host()->SetActive(false);
  panel->Host()->SetScale(startSizePanel);
  panel->SetAlpha(startAlphaPanel);
}

Object* HudPopup::Beside() const { return missClickButton ? missClickButton->Host() : nullptr; }

void HudPopup::HidePanel() {
  if (isOpen) SetPanel(false);
}

void HudPopup::EnableCatcher(bool on) {
  if (!missClickButton) return;
  missClickButton->SetInteractable(on);
  if (auto* image = missClickButton->Get<Image>()) image->SetRaycast(on);
}

void HudPopup::SetPanel(bool active) {
  isOpen = active;
  EnableCatcher(active);
  showHideTween.Kill();  // where it stands
  if (!panel) return;
  Object* shown = panel->Host();
  if (active) shown->SetActive(true);
  showHideTween = Sequence(this);
  showHideTween.Append(ScaleTo(shown, active ? 1 : startSizePanel, durationShow));
  showHideTween.Join(FadeTo(panel, active ? 1 : startAlphaPanel, durationShow));
  showHideTween.AppendCallback([this, active] {
    if (panel) panel->Host()->SetActive(active);
  });
}

void AutospinsContinueTooltip::ShowPanel(float seconds) {
  Say("HudAutoContinues");
  if (timer) timer->StartTimer(seconds);
}

void AutospinsContinueTooltip::ShowEnd() {
  Say("HudAutoOver");
  if (timer) timer->Stop();
}

void AutospinsContinueTooltip::Say(const char* term) {
  if (title) title->SetTerm(term);
  SetPanel(true);
}

void ShowHideSelectPanel::Init() {
  HudPopup::Init();
  if (mainButton) mainButton->Clicked.Subscribe(this, &ShowHideSelectPanel::Toggle);
}

void ShowHideSettingsPanel::Init() {
  ShowHideSelectPanel::Init();
  if (settingInGamePopup) settingInGamePopup->Init(this);
}

bool HasOpenList(const Object* game) {
  return std::ranges::any_of(game->GetAllBelow<HudPopup>(), &HudPopup::IsOpen) ||
         std::ranges::any_of(game->GetAllBelow<ShowHidePanelButton>(), &ShowHidePanelButton::IsOpen);
}

}  // namespace play
