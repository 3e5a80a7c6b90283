#include "slots/view/SlotLine.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<SlotLine> known("SlotLine");
}

void SlotLine::Init(const WinLine& line) {
  if (canvasGroup) canvasGroup->SetAlpha(0);
  if (lineRenderer) lineRenderer->SetColor(line.Color);
  SetPoints(line.Points);
}

void SlotLine::SetPoints(std::vector<Vec2> points) {
  if (!lineRenderer || points.size() < 2) return;
  for (Polyline* outline : outlines) outline->SetPoints(points);
  lineRenderer->SetPoints(std::move(points));
}

void SlotLine::Fade(float alpha, float duration, std::function<void()> done) {
  KillTweens(canvasGroup, true);
  FadeTo(canvasGroup, alpha, duration).OnComplete(std::move(done));
}

void SlotLine::Show(bool isAutohide, bool isFast) {
  if (!canvasGroup) return;
  KillTweens(canvasGroup, true);
  StopRoutines();  // shown again, it stays as long as if it were new
  isVisible = true;
  canvasGroup->SetAlpha(0);
  Fade(1, isFast ? fastDuration : showDuration, [this, isAutohide] {
    isShown = true;
    if (isAutohide) CoAutoHide();
  });
}

Routine SlotLine::CoAutoHide() {
  co_await Seconds(showingDuration);
  Hide(false);
}

void SlotLine::Hide(bool isFast) {
  if (!canvasGroup) return;
  StopRoutines();
  Fade(0, isFast ? fastDuration : hideDuration, [this] { isShown = isVisible = false; });
}

void SlotLine::HideImmediately() {
  StopRoutines();
  if (canvasGroup) {
    KillTweens(canvasGroup);
    canvasGroup->SetAlpha(0);
  }
  isShown = isVisible = false;
}

}  // namespace slots
