#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Polyline.h"
#include "slots/config/SlotIcon.h"

namespace slots {

// A win line over the reels. The part that has won is bright, and the rest is faint.
class SlotLine : public Component {
 public:
  void Init(const WinLine& line);
  void Show(bool isAutohide, bool isFast);  // above the lines that show already
  void Hide(bool isFast);
  void HideImmediately();

  bool IsShown() const { return isShown; }      // completely visible
  bool IsVisible() const { return isVisible; }  // also while it fades in or out
  Polyline* Renderer() const { return lineRenderer; }
  const std::vector<Vec2>& GetPoints() const { return points; }
  void SetPoints(std::vector<Vec2> points);
  void Light(int firstReel, int lastReel);  // makes this part bright until the line is shown again
  void SetTimings(float show, float hide) {
    showDuration = show;
    hideDuration = hide;
  }

 private:
  Routine CoAutoHide();
  void Draw(std::vector<Vec2> lit);
  void Fade(float alpha, float duration, std::function<void()> done);

  Ref<Polyline> lineRenderer = field("lineRenderer");
  std::vector<Ref<Polyline>> outlines = field("outlines");  // the same line, drawn below it in colours of their own
  Ref<Polyline> trace = field("trace");                     // the whole line, drawn faintly
  std::vector<Vec2> points;                                 // one on each reel, and one on either side of the reels
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  float showDuration = field("showDuration", 0.2f), hideDuration = field("hideDuration", 0.2f);
  float fastDuration = field("fastDuration", 0.05f);
  float showingDuration = field("showingDuration", 1.5f);  // how long it is visible, if it hides by itself
  bool isShown = false, isVisible = false;
};

}  // namespace slots
