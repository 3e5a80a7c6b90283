/*
 * Builds a SlotLine from a template for each configured win line and passes calls to show, hide
 * and time them on to these. OnCreate fills the list in the order of the configuration, so an
 * index means the position there.
 */
#include "slots/view/SlotWinLines.h"

#include "engine/base/Lists.h"

namespace slots {
namespace {
const Component::Known<SlotWinLines> known;
}

void SlotWinLines::OnCreate() {
  if (!linesContainer) linesContainer = Host();
  if (!linesConfig || !lineTemplate) return;
  for (const WinLine& data : linesConfig->WinLines()) {
    SlotLine* line = lineTemplate.Build<SlotLine>(linesContainer);
    // A failed build ends the loop instead of skipping a line; otherwise the later lines would
    // slip to a lower index than their configuration has.
    if (!line) break;
    line->Init(data);
    lines.push_back(line);
  }
}

SlotLine* SlotWinLines::GetLine(int index) const { return At(lines, index).Get(); }

void SlotWinLines::ShowLine(int index, bool autoHide, bool isFast) {
  if (SlotLine* line = GetLine(index)) line->Show(autoHide, isFast);
}

void SlotWinLines::HideLine(int index, bool isFast) {
  if (SlotLine* line = GetLine(index)) line->Hide(isFast);
}

void SlotWinLines::HideLineImmediately(int index) {
  if (SlotLine* line = GetLine(index)) line->HideImmediately();
}

void SlotWinLines::HideAllLines() {
  for (SlotLine* line : lines)
    if (line && line->IsVisible()) line->Hide(false);
}

void SlotWinLines::HideAllLinesImmediately() {
  for (SlotLine* line : lines)
    if (line && line->IsVisible()) line->HideImmediately();
}

void SlotWinLines::ApplyTimings(float showDuration, float hideDuration) {
  for (SlotLine* line : lines) line->SetTimings(showDuration, hideDuration);
}

void SlotWinLines::OnClick(int id) {
  // Goes out during a spin too: IsSpinning holds back the drawing, not the event.
  LineButtonClicked.Raise(id);
  if (!IsSpinning) ShowLine(id, true, false);
}

}  // namespace slots
