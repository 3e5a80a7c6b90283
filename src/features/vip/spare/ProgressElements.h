#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/vip/Vip.h"

// Small things that show how far something is.
namespace features::vip {

// A ring that closes; its end turns with it. "maxRotation": degrees of the whole; "progressBar": a bar for the sum
// beside it.
class CircleProgressBarRotator : public Component {
 public:
  void SetProgressDay(float maxValue, float progressValue);
  void SetProgressBetSum(float maxValue, float progressValue);

 private:
  Ref<Image> fillImage = field("fillImage");
  Ref<Object> rotatingEdge = field("rotatingEdge");
  Ref<Slider> progressBar = field("progressBar");
  float maxRotation = field("maxRotation", 360.0f);
};

// One circle of a row, on or off.
class CircleSliderItem : public Component {
 public:
  void SetActive(bool active);

 private:
  Ref<Image> activableSliderCircle = field("activableSliderCircle");
};

// A bar that goes to its value at a steady pace, and says the percentage. "fillSpeed": a second.
class LinearProgressBar : public Component {
 public:
  void SetProgress(float value);
  void OnFrame() override;

 private:
  Ref<Slider> slider = field("slider");
  Ref<Text> valueText = field("valueText");
  float fillSpeed = field("fillSpeed", 0.5f), targetProgress = field("targetProgress", 0.0f);
};

}  // namespace features::vip
