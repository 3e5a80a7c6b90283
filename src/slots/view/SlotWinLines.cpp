#include "slots/view/SlotWinLines.h"

namespace slots {
namespace {
const Component::Known<SlotWinLines> known("SlotWinLines");
}

void SlotWinLines::OnCreate() {
  if (!linesContainer) linesContainer = Host();
  if (linesConfig && lineTemplate)
    for (const WinLine& data : linesConfig->WinLines()) {
      SlotLine* line = lineTemplate.Build<SlotLine>(linesContainer);
      if (!line) break;
      line->Init(data);
      line->Hidden.Subscribe(this,
                             [this, index = static_cast<int>(lines.size())] { SetPlateHighlighted(index, false); });
      lines.push_back(line);
    }
  for (const auto& plates : lineButtons) {
    if (!plates) continue;
    plates->Init();
    plates->Click.Subscribe(this, &SlotWinLines::OnPlateClicked);
    buttonsByLineId[plates->Id()] = plates.get();
  }
}

void SlotWinLines::OnStart() {
  if (snapEndpointsToButtons) SnapEndpoints();
}

void SlotWinLines::OnDestroy() {
  for (const auto& plates : lineButtons)
    if (plates) plates->Destroy();
}

SlotLine* SlotWinLines::GetLine(int index) const {
  return index >= 0 && index < static_cast<int>(lines.size()) ? lines[static_cast<size_t>(index)].Get() : nullptr;
}

void SlotWinLines::ShowLine(int index, bool autoHide, bool isFast) {
  SlotLine* line = GetLine(index);
  if (!line) return;
  line->Show(autoHide, isFast);  // may end a hiding, which darkens the plate
  SetPlateHighlighted(index, true);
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

void SlotWinLines::SetPlateHighlighted(int lineId, bool highlighted) {
  auto plates = buttonsByLineId.find(lineId);
  if (plateHighlight && plates != buttonsByLineId.end()) plates->second->SetHighlighted(highlighted, *plateHighlight);
}

void SlotWinLines::ApplyTimings(float showDuration, float hideDuration) {
  for (SlotLine* line : lines) line->SetTimings(showDuration, hideDuration);
}

void SlotWinLines::OnClick(int id) {
  LineButtonClicked.Raise(id);
  if (!IsSpinning) ShowLine(id, true, false);
}

void SlotWinLines::SnapEndpoints() {
  for (const auto& [id, plates] : buttonsByLineId) {
    SlotLine* line = GetLine(id);
    Object* plate = plates->GetPrimaryButtonRect();
    std::vector<Vec2> points = line ? line->GetPoints() : std::vector<Vec2>();
    if (!plate || points.size() < 2) continue;
    ApplyPlateEndpoints(points, linesContainer->ToLocal(plate->WorldCenter()));
    line->SetPoints(std::move(points));
  }
}

void ApplyPlateEndpoints(std::vector<Vec2>& points, Vec2 plate) {
  size_t last = points.size() - 1;
  float endY = std::abs(points[last].y - plate.y) <= std::abs(points[last].y + plate.y) ? plate.y : -plate.y;
  float secondX = points[1].x;
  points[0] = plate;
  if (points.size() > 2) {
    points[1].y = plate.y;
    points[last - 1] = {-secondX, endY};
  }
  points[last] = {-plate.x, endY};
}

}  // namespace slots
