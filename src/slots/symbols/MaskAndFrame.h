#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

namespace slots {

// The frame around a winning cell, with a plate for the amount.
class MaskAndFrame : public Component {
 public:
  // With a multiplier the plate says "0.30 ×3".
  virtual void Show(Color color, Decimal score, bool isFast, Decimal multiplier = 1, bool resetAlpha = true);
  void Change(Decimal score);  // the amount that shows
  virtual void Hide(bool isFast);
  virtual void ShowCounter(Color color, Decimal score);  // the plate alone
  void HideImmediately();
  void SetShowHideDuration(float duration, std::optional<float> fastDuration = {});

 private:
  void StopFading();
  void Fade(CanvasGroup* group, float alpha, float duration);

  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Graphic> frame = field("frame"), rim = field("rim");
  Ref<Text> scoreText = field("scoreText");
  Ref<CanvasGroup> scoreContainer = field("scoreContainer");
  Ref<Graphic> scoreImage = field("scoreImage");
  float showHideDuration = field("showHideDuration", 0.2f);
  float fastShowHideDuration = field("fastShowHideDuration", 0.05f);
};

}  // namespace slots
