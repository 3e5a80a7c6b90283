#include "play/panel/ShowHidePanelButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIExtensions.h"

namespace play {
namespace {
const Component::Known<ShowHidePanelButton> known;
}

void ShowHidePanelButton::OnCreate() {
  button = Get<engine::Button>();
  if (button) button->Clicked.Subscribe(this, &ShowHidePanelButton::OnClicked);
  if (autoSpinButton) buttonImg = autoSpinButton->Get<Image>();
  if (missClickButton) {
    missClickButton->Clicked.Subscribe(this, &ShowHidePanelButton::HidePanel);
    missClickImg = missClickButton->Get<Image>();
  }
  ShowPanel(false);
  ShowCounter(false);
}

void ShowHidePanelButton::OnClicked() {
  if (!std::exchange(isStop, false)) ShowPanel(!isPanelShown);
}

void ShowHidePanelButton::ShowPanel(bool show) {
  isPanelShown = show;
  SetActiveWithInteractable(panel, show);
  if (missClickButton) missClickButton->SetInteractable(show);
  if (missClickImg) missClickImg->SetRaycast(show);
}

void ShowHidePanelButton::ShowCounter(bool counts) {
  if (counterCanvasGroup) counterCanvasGroup->SetAlpha(counts ? 1 : 0);
  if (iconCanvasGroup) iconCanvasGroup->SetAlpha(counts ? 0 : 1);
  if (buttonImg) buttonImg->SetAlpha(counts ? 0 : 1);
}

void ShowHidePanelButton::UpdateCounter(int value) {
  counter = std::max(value, 0);
  if (counterField) counterField->SetText(std::to_string(value));
  HidePanel();
  ShowCounter(counter > 0);
}

void ShowHidePanelButton::UpdateProgress(int spinsLeft, int startSpins) {
  if (spinsLeft != startSpins && arrowsRectTransform) {
    rotation.Kill();
    arrowsRectTransform->SetRotation(0);
    rotation = RotateTo(arrowsRectTransform, 360, arrowsRotationDuration);
    rotation.SetEase(rotateEase).OnComplete([this] { arrowsRectTransform->SetRotation(0); });
  }
  if (!progressImage) return;
  progressImage->SetEnabled(spinsLeft > 0);
  progressImage->SetFill(startSpins > 0 ? static_cast<float>(spinsLeft) / static_cast<float>(startSpins) : 1);
}

void ShowHidePanelButton::SetButtonInteractable(bool interactable) {
  if (counter <= 0 && button) button->SetInteractable(interactable);
  HidePanel();
}

bool ShowHidePanelButton::IsInteractable() const { return button && button->IsSwitchedOn(); }

}  // namespace play
