#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Polyline.h"
#include "slots/config/SlotIcon.h"

namespace slots {

// One win line over the reels. It fades in and out.
class SlotLine : public Component {
 public:
  void Init(const WinLine& line);
  void Show(bool isAutohide, bool isFast);
  void Hide(bool isFast);
  void HideImmediately();

  bool IsShown() const { return isShown; }      // in full
  bool IsVisible() const { return isVisible; }  // or on its way in or out
  Polyline* Renderer() const { return lineRenderer; }
  std::vector<Vec2> GetPoints() const { return lineRenderer ? lineRenderer->Points() : std::vector<Vec2>(); }
  void SetPoints(std::vector<Vec2> points);
  void SetTimings(float show, float hide) { showDuration = show, hideDuration = hide; }

 private:
  Routine CoAutoHide();
  void Fade(float alpha, float duration, std::function<void()> done);

  Ref<Polyline> lineRenderer = field("lineRenderer");
  std::vector<Ref<Polyline>> outlines = field("outlines");  // the same line, drawn below it in colours of their own
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float showDuration = field("showDuration", 0.2f), hideDuration = field("hideDuration", 0.2f);
  float fastDuration = field("fastDuration", 0.05f);
  float showingDuration = field("showingDuration", 1.5f);  // until it hides by itself
  bool isShown = false, isVisible = false;
};

}  // namespace slots
