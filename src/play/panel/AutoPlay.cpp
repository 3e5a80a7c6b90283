#include "play/panel/AutoPlay.h"

#include <fmt/format.h>

#include "core/Analytic.h"
#include "play/panel/AutoPlayButton.h"
#include "play/panel/ShowHidePanelButton.h"

namespace play {
namespace {
const Component::Known<AutoPlay> known;
constexpr const char* locked = "Autospin btn is not interactable";
}  // namespace

void AutoPlay::OnCreate() {
  for (const auto& button : buttons)
    if (button) button->Clicked.Subscribe(this, &AutoPlay::OnButtonClick);
}

void AutoPlay::OnButtonClick(int value) {
  Analytic::Send({"mq_autospin_set", {{"amount", value}}});
  lastActivatedAutoSpins = value;
  AutoSpinSet.Raise(value);
}

void AutoPlay::UpdateCounter(int value) {
  if (!showHideButton) return;
  showHideButton->UpdateCounter(value);
  showHideButton->UpdateProgress(value, lastActivatedAutoSpins);
}

void AutoPlay::HidePanel() {
  if (showHideButton) showHideButton->HidePanel();
}

void AutoPlay::SetAutoplayButtonInteractable(bool interactable) {
  if (showHideButton) showHideButton->SetButtonInteractable(interactable);
}

void AutoPlay::VoiceTriggerSetAutoSpins(int count, const VoiceCallback& onCompleted) {
  std::string reason;
  if (!showHideButton || !showHideButton->IsInteractable()) reason = locked;
  else if (std::ranges::none_of(buttons, [=](const auto& one) { return one && one->SpinAmount() == count; }))
    reason = fmt::format("Autospin count: {} not found", count);
  if (reason.empty()) OnButtonClick(count);
  if (onCompleted) onCompleted({VoiceAction::AutoSpin, reason, {}});
}

void AutoPlay::VoiceTriggerStopAutoSpins(const VoiceCallback& onCompleted) {
  bool can = showHideButton && showHideButton->IsInteractable();
  if (can) AutoSpinSet.Raise(0);
  if (onCompleted) onCompleted({VoiceAction::StopAutoSpins, can ? "" : locked, {}});
}

}  // namespace play
