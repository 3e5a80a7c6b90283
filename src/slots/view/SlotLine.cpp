#include "slots/view/SlotLine.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<SlotLine> known;
}

void SlotLine::Init(const WinLine& line) {
  if (canvasGroup) canvasGroup->SetAlpha(0);
  for (const Ref<Polyline>& one : {lineRenderer, trace})
    if (one) one->SetColor(line.Color);
  SetPoints(line.Points);
}

void SlotLine::SetPoints(std::vector<Vec2> all) {
  if (!lineRenderer || all.size() < 2) return;
  points = std::move(all);
  if (trace) trace->SetPoints(points);
  Draw(points);
}

void SlotLine::Draw(std::vector<Vec2> lit) {
  for (Polyline* outline : outlines) outline->SetPoints(lit);
  if (lineRenderer) lineRenderer->SetPoints(std::move(lit));
}

void SlotLine::Light(int firstReel, int lastReel) {
  int last = static_cast<int>(points.size()) - 1, from = firstReel > 0 ? firstReel + 1 : 0,
      to = lastReel + 2 < last ? lastReel + 1 : last;
  if (trace && from < to) Draw({points.begin() + from, points.begin() + to + 1});
}

void SlotLine::Fade(float alpha, float duration, std::function<void()> done) {
  KillTweens(canvasGroup, true);
  FadeTo(canvasGroup, alpha, duration).OnComplete(std::move(done));
}

void SlotLine::Show(bool isAutohide, bool isFast) {
  if (!canvasGroup) return;
  Draw(points);
  KillTweens(canvasGroup, true);
  StopRoutines();  // the time until it hides by itself begins anew
  isVisible = true;
  Host()->SetAsLast();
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
