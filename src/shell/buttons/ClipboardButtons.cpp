/*
 * Copies a text to the clipboard with a short hint, and pastes the clipboard into an input field.
 * Copying is done at once, while pasting asks the clipboard controller and waits for its
 * ClipboardRead event. PasteButton listens only between the tap and the answer, or until it is
 * disabled.
 */
#include "shell/buttons/ClipboardButtons.h"

#include "core/ControllersManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/device/ClipboardController.h"

namespace shell {
namespace {
const Component::Known<CopyButton> copy;
const Component::Known<PasteButton> paste;

std::string DashTags(std::string_view text) {
  std::string result;
  while (!text.empty()) {
    // "AB<br>CD" becomes "AB-CD". Without a complete tag ahead the rest is kept as it stands, so
    // "a<b" doesn't change.
    size_t from = text.find('<'), to = text.find('>', from == text.npos ? 0 : from);
    if (from == text.npos || to == text.npos) return result + std::string(text);
    result += std::string(text.substr(0, from)) + "-";
    text.remove_prefix(to + 1);
  }
  return result;
}
}  // namespace

void CopyButton::OnStart() {
  // A text given through SetCopyData before the start wins over the term.
  if (copyData.empty() && !copyDataLocKey.empty()) copyData = Term(copyDataLocKey);
  if (popupCanvasGroup) popupCanvasGroup->SetAlpha(0);
}

void CopyButton::SetCopyData(const std::string& text) { copyData = DashTags(text); }

void CopyButton::OnClick() {
  if (copyData.empty()) return MQLogger::LogError("Copy data is null or empty in CopyButton");
  if (auto* clipboard = GetController<ClipboardController>()) clipboard->CopyText(copyData);
  FadeHint(1);
  // Without this the timer of an earlier tap would hide the hint too soon: with 2 seconds to show
  // and taps at 0 and 1.5, it would go at 2 instead of 3.5.
  waiting.Kill();
  waiting = CallLater(this, popupShowDuration, [this] { FadeHint(0); });
}

void CopyButton::FadeHint(float alpha) {
  fade.Kill();
  if (popupCanvasGroup) fade = FadeTo(popupCanvasGroup, alpha, popupAnimationDuration);
}

void CopyButton::DeactivateFast() {
  waiting.Kill();
  fade.Kill();
  if (popupCanvasGroup) popupCanvasGroup->SetAlpha(0);
}

void PasteButton::OnClick() {
  auto* clipboard = GetController<ClipboardController>();
  if (!clipboard) return;
  // Subscribed before the request, so an answer that comes at once is heard too.
  clipboard->ClipboardRead.Subscribe(this, &PasteButton::OnText);
  clipboard->StartGetText();
}

void PasteButton::Deactivate() {
  if (auto* clipboard = GetController<ClipboardController>())
    clipboard->ClipboardRead.Unsubscribe(this, &PasteButton::OnText);
}

void PasteButton::OnText(std::string text) {
  Deactivate();  // a second tap before the answer pastes no second time
  if (text.empty()) return;
  SetText(text);
  ClipboardRead.Raise(text);
}

void PasteButton::Write(InputField* field, const std::string& text) {
  if (!field) return;
  // Selecting the whole content first makes the paste replace it instead of adding to it.
  field->SetSelection(0, std::numeric_limits<int>::max());
  field->Paste(text);
}

void PasteButton::SetText(const std::string& text) { Write(inputField, deleteSpaces ? Replace(text, " ", "") : text); }

}  // namespace shell
